#include "level/Simulation.h"

#include <gmock/gmock.h>

#include <fstream>

namespace {

/// A chart as text from rows of time (ms), line, block and item.
struct Row {
    int time, line, block;
    const char* item = "";
    int end = 0;
    const char* gunbolt = "";
};

std::vector<ChartNote> Notes(std::initializer_list<Row> rows) {
    std::string text = "test\nStartTime\tEndTime\tLine\tIsHit\tItem\tGunbolt\n";
    for (const auto& row : rows)
        text += fmt::format("{}\t{}\t{}\t{}\t{}\t{}\n", row.time, row.end, row.line, row.block, row.item, row.gunbolt);
    return ReadChart(text).notes;
}

const auto everyBlock = Notes({
    {1000, 256, 0},
    {1400, 100, 0, "Star"},
    {1650, 400, 16},
    {1800, 300, 16},
    {2200, 0, 3},
    {2700, 512, 17},
    {3200, 256, 4},
    {3700, 60, 5},
    {4200, 200, 0, "Star"},
    {4700, 400, 9},
    {5000, 400, 10},
    {5300, 400, 10},
    {5600, 400, 11},
    {6000, 256, 12},
    {6800, 256, 13},
    {7300, 100, 7, "", 0, "1-1"},
    {7800, 300, 1},
    {8200, 256, 6},
    {9000, 256, 2, "", 10500},
    {11000, 350, 0, "Star"},
});

} // namespace

TEST(LevelRun, AFingerThatFollowsTheRoadLandsPerfectlyOnEveryKindOfBlock) {
    const auto result = Simulation::Simulate(everyBlock);
    EXPECT_EQ(0, result.deaths);
    EXPECT_EQ(0, result.score.GoodCount);
    EXPECT_EQ(18 + 9, result.landings); // all but the gap, and a spiral has nine blocks
    EXPECT_EQ(3, result.score.StarCount);
    EXPECT_TRUE(result.score.IsFullCombo);
    EXPECT_FLOAT_EQ(1, result.score.Accuracy());
}

TEST(LevelRun, ABlockMissedEndsTheRunUntilARevive) {
    const auto still = [](const LevelRun&, float) { return 0.5f; };
    const auto result =
        Simulation::Simulate(Notes({{1000, 256, 0}, {1500, 256, 0}, {2000, 512, 0}, {2500, 512, 0}}), 3, still);
    EXPECT_EQ(1, result.deaths); // after it the road lies on the centre line
    EXPECT_EQ(3, result.score.lifeNum);
    EXPECT_FALSE(result.score.IsFullCombo);
}

TEST(LevelRun, TheFirstSongCanBePlayedPerfectly) {
    for (const auto* name : {"harbour-of-lamps", "harbour-of-lamps-hard"}) {
        std::ifstream file(fmt::format("build/assets/charts/{}.txt", name));
        const auto chart = ReadChart(std::string(std::istreambuf_iterator<char>(file), {}));
        EXPECT_THAT(chart.complaints, testing::IsEmpty()) << name;
        const auto result = Simulation::Simulate(chart.notes);
        EXPECT_EQ(0, result.deaths) << name;
        EXPECT_EQ(0, result.score.GoodCount) << name;
        EXPECT_EQ(3, result.score.StarCount) << name;
    }
}
