/*
 * Lays notes out as points on the road and checks their places, items and marks. Most tests build
 * a few notes, pass them through `Points` with the settings of a round, and compare positions or
 * the ids of the points that a condition chooses. Others ask the road directly about spirals,
 * sliding blocks and colours. Distances follow from time, as one second is 17 units of road.
 */
#include "level/Road.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

std::vector<NotePoint> Points(const std::vector<ChartNote>& notes, const Road::Round& round = {}) {
    std::vector<NotePoint> points;
    Road::Lay(notes, round, points);
    return points;
}

// Ids count from 1 in the order of the notes, so `notes[9]` becomes id 10. The expected lists
// below use ids, not indices.
std::vector<int> Ids(const std::vector<NotePoint>& points, auto chosen) {
    std::vector<int> ids;
    for (const auto& point : points)
        if (chosen(point)) ids.push_back(point.noteId);
    return ids;
}

/// Returns forty notes, one per second. Four of them have stars.
std::vector<ChartNote> NotesWithStars() {
    std::vector<ChartNote> notes(40);
    for (int i = 0; i < 40; ++i) notes[i].StartTime = float(i);
    for (int star : {3, 9, 15, 21}) notes[star].NodeType = NoteType::Star;
    return notes;
}

} // namespace

TEST(Road, BlocksAreWhereTheChartPutsThem) {
    const auto at = [](int line, BlockType type, SongData::Mode mode = SongData::Normal) {
        // The block lies 17 * 2 = 34 units after the start of the round at 100, which makes 134.
        return Points({{.Line = line, .StartTime = 2, .IsHit = int(type)}}, {.mode = mode, .startZ = 100})[0].position;
    };
    EXPECT_EQ(vec3(-5.2f, 0, 134), at(0, BlockType::Default));
    EXPECT_EQ(vec3(5.2f, 0, 134), at(512, BlockType::Tilted));
    // A hard song shifts the block as if its line were 12 further left, to about -0.24.
    EXPECT_FLOAT_EQ(-5.2f * 12 / 256, at(256, BlockType::Default, SongData::Hard).x);
    // A wall ignores its line and stays in the middle.
    EXPECT_EQ(vec3(0, 0, 134), at(512, BlockType::Wall));
}

TEST(Road, EveryOtherEndlessRoundIsMirrored) {
    const std::vector<ChartNote> notes{{.Line = 128, .IsHit = int(BlockType::SideTraps), .Gunbolt = "1-1"}};
    const auto first = Points(notes, {.mode = SongData::Endless})[0],
               second = Points(notes, {.mode = SongData::Endless, .number = 1})[0];
    EXPECT_EQ(-2.6f, first.position.x);
    EXPECT_EQ(2.6f, second.position.x);
    EXPECT_EQ(-Road::TrapX(first, 0), Road::TrapX(second, 0));
}

TEST(Road, RailPiecesFillTheGapBetweenHeadAndTail) {
    const auto rail = Points({{.Line = 512, .StartTime = 1, .IsHit = 9},
                              {.StartTime = 1.3f, .IsHit = 10},
                              {.StartTime = 1.7f, .IsHit = 10},
                              {.StartTime = 2, .IsHit = 11}});
    // The head at 17 and the tail at 34 each take 2.55 units of the gap. The remaining 11.9 are
    // shared by two pieces of 5.95.
    EXPECT_FLOAT_EQ(5.95f, rail[1].pieceLength);
    // The centre comes from the length of the pieces, not from the note's own time, which would
    // give 1.3 * 17 = 22.1 instead of 22.525.
    EXPECT_FLOAT_EQ(17 + 2.55f + 2.975f, rail[1].position.z);
    EXPECT_FLOAT_EQ(34 - 2.55f - 2.975f, rail[2].position.z);
    // Only the head has a line; the other parts follow it.
    for (const auto& piece : rail) EXPECT_FLOAT_EQ(5.2f, piece.position.x);
}

TEST(Road, ASpiralIsOneTurnOfAtLeastNineBlocks) {
    const NotePoint oneSecond{.beginTime = 10, .endTime = 11},
        twoSeconds{.beginTime = 10, .endTime = 12, .landTime = 10};
    EXPECT_EQ(9, Road::SpiralBlockCount(oneSecond));
    EXPECT_EQ(11, Road::SpiralBlockCount(twoSeconds));
    // Eleven blocks have the indices 0 to 10, so block 5 is halfway: one second after the
    // beginning and 17 units ahead.
    const auto top = Road::SpiralBlockOf(twoSeconds, 5);
    EXPECT_FLOAT_EQ(7.6f, top.position.y);
    EXPECT_FLOAT_EQ(17, top.position.z);
    EXPECT_FLOAT_EQ(11, top.time);
    EXPECT_GT(Road::SpiralBlockOf(twoSeconds, 1).position.x, 0); // the spiral turns to the right first
}

TEST(Road, SlidingBlocksGoBackAndForth) {
    const NotePoint middle{.block = BlockType::Sliding, .laidTime = 3},
        outside{.block = BlockType::Sliding, .position{5, 0, 0}};
    // The values fit a speed of 2 units per second and turning points at 2.3 on both sides. The
    // middle block turns at 4.15 seconds, is back at 2 by 4.3, turns again at 6.45 and crosses 0
    // at 7.6. The outside block starts at 5 and needs 3.65 seconds for the 7.3 units to -2.3.
    const struct {
        const NotePoint& block;
        float clock, x;
    } cases[]{{middle, 3, 0},    {middle, 4, 2},  {middle, 4.3f, 2},
              {middle, 7.6f, 0}, {outside, 1, 3}, {outside, 3.65f, -2.3f}};
    for (const auto& c : cases) EXPECT_NEAR(c.x, Road::PlaceOf(c.block, c.clock).x, 0.001f) << c.clock;
}

TEST(Road, EndlessRunsHaveStarsInTheFirstTwoRounds) {
    const auto notes = NotesWithStars();
    const auto isStar = [](const NotePoint& point) { return point.item == NoteType::Star; };
    // Of the four stars in the chart, the first and the last are dropped. The second round keeps
    // one, so a run has three in total.
    EXPECT_THAT(Ids(Points(notes, {.mode = SongData::Endless}), isStar), ElementsAre(10, 16));
    EXPECT_THAT(Ids(Points(notes, {.mode = SongData::Endless, .number = 1}), isStar), ElementsAre(10));
    EXPECT_THAT(Ids(Points(notes, {.mode = SongData::Endless, .number = 2}), isStar), ElementsAre());
}

TEST(Road, BallsAreNeverOnTiltedBlocksOrStars) {
    auto notes = NotesWithStars();
    // This is id 15, and id 16 has a star. Neither can hold a ball, so the first one lies on 17.
    notes[14].IsHit = int(BlockType::Tilted);
    for (const auto& [ball, block] : {std::pair(4002, 17), {4005, 37}})
        EXPECT_THAT(Ids(Points(notes, {.balls = {4002, 4005}}), [=](auto& point) { return point.ball == ball; }),
                    ElementsAre(block));
}

TEST(Road, TheHiddenBallIsOnAPlainBlockPastTheMiddle) {
    std::vector<ChartNote> notes;
    // The size before the insertion gives each note its second, counting from 0. Ids 5 and 6 are
    // past the middle but not plain, which leaves 7 as the first choice.
    for (const int type : {0, 0, 0, 0, 1, 2, 0, 0}) notes.push_back({.StartTime = float(notes.size()), .IsHit = type});
    EXPECT_THAT(Ids(Points(notes, {.hiddenBall = 4017}), [](auto& point) { return point.ball == 4017; }),
                ElementsAre(7));
}

TEST(Road, ArrowsGuideANewPlayerPastTheFirstTraps) {
    std::vector<ChartNote> notes;
    for (const int type : {0, 16, 7, 3, 5, 7, 0}) notes.push_back({.StartTime = float(notes.size()), .IsHit = type});
    const auto hasArrow = [](const NotePoint& point) { return point.hasArrow; };
    // The arrows end before the second trap's stretch is over: ids 5 to 7 have none. Without
    // `firstUnguidedTrap` there are no arrows.
    EXPECT_THAT(Ids(Points(notes, {.firstUnguidedTrap = 2}), hasArrow), ElementsAre(1, 3, 4));
    EXPECT_THAT(Ids(Points(notes), hasArrow), ElementsAre());
}

TEST(Road, TheFinaleStartsWithTheLastChorus) {
    std::vector<ChartNote> notes;
    for (const float time : {10.0f, 40.0f, 60.0f, 76.0f, 90.0f})
        notes.push_back({.StartTime = time, .IsHit = int(BlockType::Long)});
    // These plain notes cause no change of colour; they only move the end of the song to 100
    // seconds. The long blocks at 76 and 90 belong to the finale, the one at 60 doesn't.
    for (const float time : {98.0f, 100.0f}) notes.push_back({.StartTime = time});
    std::vector<bool> finale;
    for (const auto& change : Road::ColourChanges(notes)) finale.push_back(change.isFinale);
    EXPECT_THAT(finale, ElementsAre(false, false, false, true, true));
    EXPECT_THAT(Road::ColourChanges({}), testing::IsEmpty());
}
