#include "side/LanternRun.h"

#include <gmock/gmock.h>

namespace {

ChartNote Note(float time, int line = 256) { return {.Line = line, .StartTime = time, .EndTime = time}; }

/// Plays all notes at 60 steps a second with the beam at one place, and gives what was answered.
std::vector<LanternRun::Answer> PlayAt(LanternRun& run, float x, float end,
                                       const std::function<void(float)>& move = {}) {
    std::vector<LanternRun::Answer> answers;
    for (float clock = 0; clock < end; clock += 1 / 60.0f) {
        run.x = x;
        if (move) move(clock);
        while (auto answer = run.Next(clock)) answers.push_back(*answer);
    }
    return answers;
}

} // namespace

TEST(LanternRun, JudgesWhereTheBeamIsWhenTheLanternTouchesTheString) {
    const struct {
        const char* what;
        float x, comesAt; // from the far side; below 0: it is there all the time
        LandingWidths widths;
        ScoreGrade grade;
    } cases[]{
        {"in its middle", 0.2f, -1, {}, ScoreGrade::PERFECTPLUS},
        {"near it", 0.9f, -1, {}, ScoreGrade::PERFECT},
        {"at its edge", -1.6f, -1, {}, ScoreGrade::GOOD},
        {"beside it", 1.8f, -1, {}, ScoreGrade::None},
        {"a ball widens the beam", 1.8f, -1, {.CrosshairScale = 1.2f}, ScoreGrade::GOOD},
        {"a little late", 0, 1.08f, {}, ScoreGrade::GOOD},
        {"too late", 0, 1.2f, {}, ScoreGrade::None},
    };
    for (const auto& c : cases) {
        LanternRun run;
        run.widths = c.widths;
        run.gifts = beams[1].gifts;
        run.Start(std::array{Note(1)}, 3);
        const auto answers = PlayAt(run, c.x, 2, [&](float clock) {
            if (clock < c.comesAt) run.x = 5;
        });
        ASSERT_EQ(1u, answers.size()) << c.what;
        EXPECT_EQ(c.grade, answers[0].grade) << c.what;
        EXPECT_EQ(c.grade == ScoreGrade::None ? 2 : 3, run.score.lifeNum) << c.what;
    }
}

TEST(LanternRun, WhoHasLostALifeIsSafeForAMoment) {
    LanternRun run;
    run.gifts = beams[1].gifts;
    run.Start(std::array{Note(1), Note(1.5f), Note(2.2f), Note(2.8f), Note(3.4f), Note(5), Note(7)}, 3);
    PlayAt(run, 5, 3);
    EXPECT_EQ(1, run.score.lifeNum) << "at 1 and, after a second and a half, at 2.8";
    PlayAt(run, 5, 8);
    EXPECT_EQ(0, run.score.lifeNum);
    EXPECT_TRUE(run.IsOver(8));
}

TEST(LanternRun, ALongLanternPaysAsLongAsItHasLight) {
    auto held = Note(1);
    held.EndTime = 3;
    LanternRun all, half;
    for (auto* run : {&all, &half}) run->Start(std::array{held, Note(2), Note(4)}, 3);
    EXPECT_EQ(2u, all.lanterns.size()) << "what lies within it belongs to it";
    PlayAt(all, 0, 5);
    PlayAt(half, 0, 5, [&](float clock) {
        if (clock > 2 && clock < 3.5f) half.x = 4;
    });
    EXPECT_GT(all.score.Score, half.score.Score);
    EXPECT_EQ(3, half.score.lifeNum) << "leaving it costs nothing";
    EXPECT_EQ(Lantern::Lit, half.lanterns[0].state);
}

TEST(LanternRun, EachBeamHelpsInItsOwnWay) {
    auto star = Note(1), gem = Note(2);
    star.NodeType = NoteType::Star;
    gem.IsHit = int(BlockType::LongDiamonds);
    const std::array notes{star, gem, Note(3)};
    std::array<int, 3> points{}, lives{};
    for (size_t i = 0; i < beams.size(); ++i) {
        LanternRun run;
        run.gifts = beams[i].gifts;
        run.Start(notes, 3);
        PlayAt(run, 0, 4);
        points[i] = run.score.Score;
        EXPECT_EQ(1, run.score.StarCount);
        EXPECT_GT(run.score.DiamondGainCount, 0);
        run.Start(notes, 3);
        PlayAt(run, 5, 1.5f);
        lives[i] = run.score.lifeNum;
    }
    EXPECT_GT(points[1], points[0]) << "treasures count";
    EXPECT_GT(points[2], points[0]) << "after a star all count double";
    EXPECT_THAT(lives, testing::ElementsAre(3, 2, 2)) << "the first forgives until a star has come";
}
