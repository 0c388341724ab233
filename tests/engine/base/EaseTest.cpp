/*
 * Checks the easing curves at both ends, beyond the end and at a few points with known values.
 */
#include "engine/base/Ease.h"

#include <gtest/gtest.h>

TEST(Ease, EveryCurveGoesFrom0To1) {
    for (int kind = Ease::Linear; kind <= Ease::OutBack; kind++) {
        EXPECT_NEAR(0, Ease::At(Ease::Kind(kind), 0), 1e-6) << kind;
        EXPECT_NEAR(1, Ease::At(Ease::Kind(kind), 1), 1e-6) << kind;
        EXPECT_NEAR(1, Ease::At(Ease::Kind(kind), 1.5f), 1e-6) << kind;
    }
    // 1 - 0.5 * 0.5 is 0.75, and below, 2 * 0.25 * 0.25 is 0.125.
    EXPECT_FLOAT_EQ(0.75f, Ease::At(Ease::OutQuad, 0.5f));
    EXPECT_FLOAT_EQ(0.125f, Ease::At(Ease::InOutQuad, 0.25f));
    EXPECT_GT(Ease::At(Ease::OutBack, 0.7f), 1.05f);
    EXPECT_FLOAT_EQ(Ease::At(Ease::OutCubic, 0.7f), Ease::At(Ease::OutBack, 0.7f, 0));
}
