/*
 * Checks how a block looks at given times after the ball lands on it. `At` is asked for single
 * moments, so no frames need to run, and the cases cover perfect landings, good landings and held
 * rails.
 */
#include "world/BlockBody.h"

#include <gtest/gtest.h>

TEST(BlockBody, DipsAndTurnsGoldAfterAPerfectLanding) {
    BlockBody block{.laidAt = 0};
    block.Press(10, true);
    struct Case {
        double now;
        float height;
        BlockState state;
    };
    // The dip is even: 0.05 seconds give -0.4 and 0.075 give -0.6, down to -1 at 0.125, and it is
    // undone by 0.25. The state turns from pressed to perfect on the way down.
    for (const Case& at : {Case{9.99, 0, BlockState::Rest},
                           {10.05, -0.4f, BlockState::Pressed},
                           {10.075, -0.6f, BlockState::Perfect},
                           {10.125, -1, BlockState::Perfect},
                           {10.25, 0, BlockState::Perfect},
                           {99, 0, BlockState::Perfect}}) {
        EXPECT_NEAR(at.height, block.At(at.now).height, 1e-3f) << at.now;
        EXPECT_EQ(at.state, block.At(at.now).state) << at.now;
        EXPECT_EQ(1, block.At(at.now).alpha) << at.now;
    }
}

TEST(BlockBody, FadesToItsFrameAfterAPerfectLanding) {
    BlockBody block{.laidAt = 0};
    EXPECT_EQ(0, block.At(10).faded);
    block.Press(10, true);
    EXPECT_EQ(0, block.At(10.12).faded);
    EXPECT_EQ(1, block.At(10.4).faded);
}

TEST(BlockBody, FadesAwayAfterAGoodLanding) {
    BlockBody block{.laidAt = 0};
    block.Press(10, false);
    EXPECT_TRUE(block.At(10).hasLanded);
    EXPECT_EQ(BlockState::Rest, block.At(10.1).state);
    // Halfway through a fade of about 0.3 seconds.
    EXPECT_NEAR(0.5f, block.At(10.15).alpha, 1e-3f);
    EXPECT_NEAR(0, block.At(10.31).alpha, 1e-6f);
}

TEST(BlockBody, ARailStaysDownWhileTheBallRidesIt) {
    BlockBody rail{.laidAt = 0, .landedAt = 10, .heldUntil = BlockBody::never};
    EXPECT_EQ(-1, rail.At(12).height);
    // Replacing `never` with a real time releases the rail: it is still down at 14 and fully up by
    // 14.2.
    rail.heldUntil = 14;
    EXPECT_EQ(-1, rail.At(14).height);
    EXPECT_EQ(0, rail.At(14.2).height);
}
