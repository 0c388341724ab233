/*
 * Checks the height, landing place and fall of vertical hops of different lengths, all starting at
 * second 2.
 */
#include "level/BallHop.h"

#include <gtest/gtest.h>

TEST(BallHop, PeaksHalfwayAndLandsOnTheRoad) {
    const struct {
        float seconds, height;
    } cases[]{{0.17f, 2.8025f}, {0.2f, 1.6071f}, {0.5f, 4.0179f}, {1, 5.1136f}};
    for (const auto& c : cases) {
        // `At` takes the clock, not the time since the start. A hop of 0.5 seconds lands at 2.5,
        // 17 * 0.5 = 8.5 units ahead.
        const auto hop = BallHop::Make(BallHop::Kind::Vertical, 2, 2 + c.seconds, c.seconds);
        EXPECT_NEAR(c.height, hop.At(2 + c.seconds / 2, 0).position.y, 0.001f) << c.seconds;
        EXPECT_NEAR(0, hop.At(2 + c.seconds, 0).position.y, 0.001f) << c.seconds;
        EXPECT_NEAR(17 * c.seconds, hop.At(2 + c.seconds, 0).position.z, 0.001f) << c.seconds;
        EXPECT_LT(hop.Fall(0.5f, 0).position.y, -2.2f) << c.seconds;
    }
}
