#include "level/Landing.h"

#include <gtest/gtest.h>

TEST(Landing, IsJudgedByTheDistanceToTheMiddle) {
    constexpr auto perfect = BlockHitResult::Perfect, good = BlockHitResult::Good, dead = BlockHitResult::Dead,
                   trap = BlockHitResult::TrapHit;
    const struct {
        int block;
        float offset;
        BlockHitResult result;
        int points, lives;
        int side = 0, count = 0;
    } cases[]{
        {0, 0.3f, perfect, 512, 2}, {0, -1, perfect, 256, 2}, {0, 1.05f, good, 128, 2}, {0, 3.23f, good, 128, 2},
        {0, -3.25f, dead, 0, 0},    {3, 7.2f, good, 128, 2},  {3, 7.25f, dead, 0, 0},   {13, 12, good, 128, 2},
        {8, 0, trap, 0, 1},         {8, 9, trap, 0, 1},       {7, 5, trap, 0, 1, 1, 1}, {7, 5, trap, 0, 1, 2, 2},
        {7, -5, dead, 0, 0, 1, 1}, // nothing lies on that side
        {7, 5, dead, 0, 0, 0, 1},   {7, -5, dead, 0, 0},
    };
    for (const auto& c : cases) {
        RunScore score = RunScore::WithLives(2);
        const NotePoint point{.block = BlockType(c.block), .trapSide = c.side, .trapCount = c.count};
        EXPECT_EQ(c.result, JudgeLanding(point, c.offset, {}, score).result) << c.block << " at " << c.offset;
        EXPECT_EQ(c.points, score.total) << c.block << " at " << c.offset;
        EXPECT_EQ(c.lives, score.lives) << c.block << " at " << c.offset;
    }
}

TEST(Landing, FifteenPerfectOnesDoubleTheNextUntilAGoodOne) {
    RunScore score;
    for (int i = 0; i < 15; ++i) EXPECT_EQ(256, score.AddLanding(ScoreGrade::PERFECT));
    EXPECT_EQ(512, score.AddLanding(ScoreGrade::PERFECT));
    EXPECT_TRUE(score.isFullCombo);
    EXPECT_EQ(256, score.AddLanding(ScoreGrade::GOOD));
    EXPECT_EQ(128, score.AddLanding(ScoreGrade::GOOD));
    EXPECT_FALSE(score.isFullCombo);
}
