/*
 * Lands on single blocks at given distances from their middle and compares the result, points and
 * remaining lives, then feeds a series of landings straight into a score to check the bonus for
 * perfect ones.
 */
#include "level/Landing.h"

#include "engine/base/Names.h"

#include <gtest/gtest.h>

TEST(Landing, IsJudgedByBlockAndDistance) {
    using enum BlockType;
    using enum BlockHitResult;
    using enum TrapSide;
    // A plain block is perfect at 1 unit and good up to a limit between 3.23 and 3.25. At 0.3 the
    // points double to 512. A trap takes one of the two lives, whereas a miss takes both.
    const struct {
        BlockType block;
        float offset;
        BlockHitResult result;
        int points = 0, lives = 2;
        // The side matters only if there are traps: at 5, a trap on the right is hit, but one on
        // the left leaves a deadly gap.
        TrapSide trapSide = Left;
        int traps = 0;
    } cases[]{
        {Default, 0.3f, Perfect, 512},
        {Default, -1, Perfect, 256},
        {Default, 1.05f, Good, 128},
        {Default, 3.23f, Good, 128},
        {Default, -3.25f, Dead, 0, 0},
        {Long, 7.2f, Good, 128},
        {Long, 7.25f, Dead, 0, 0},
        {Wall, 12, Good, 128},
        {Trap, 0, TrapHit, 0, 1},
        {Trap, 9, TrapHit, 0, 1},
        {SideTraps, 5, TrapHit, 0, 1, Right, 1},
        {SideTraps, 5, TrapHit, 0, 1, Both, 2},
        {SideTraps, -5, Dead, 0, 0, Right, 1},
        {SideTraps, 5, Dead, 0, 0, Left, 1},
        {SideTraps, -5, Dead, 0, 0},
    };
    for (const auto& c : cases) {
        RunScore score = RunScore::WithLives(2);
        const NotePoint point{.block = c.block, .trapSide = c.trapSide, .trapCount = c.traps};
        EXPECT_EQ(c.result, LandOn(point, c.offset, {}, score).result) << Names::Of(c.block) << " at " << c.offset;
        EXPECT_EQ(c.points, score.total) << Names::Of(c.block) << " at " << c.offset;
        EXPECT_EQ(c.lives, score.lives) << Names::Of(c.block) << " at " << c.offset;
    }
}

// The calls change the score, so their order is part of the test. The sixteenth perfect landing is
// the first to pay 2 * 256.
TEST(Landing, PointsDoubleAfterFifteenPerfectLandings) {
    RunScore score;
    for (int i = 0; i < 15; ++i) EXPECT_EQ(256, score.AddLanding(ScoreGrade::PERFECT));
    EXPECT_EQ(512, score.AddLanding(ScoreGrade::PERFECT));
    EXPECT_TRUE(score.isFullCombo);
    EXPECT_EQ(256, score.AddLanding(ScoreGrade::GOOD)) << "a good landing still gets the bonus";
    EXPECT_EQ(128, score.AddLanding(ScoreGrade::GOOD)) << "a good landing ends the bonus";
    EXPECT_FALSE(score.isFullCombo);
}
