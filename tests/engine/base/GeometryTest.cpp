/*
 * Checks the helpers for curves, lines, vectors, angles and rounding against values worked out by
 * hand, including lines without length and ranges of 0.
 */
#include "engine/base/Geometry.h"

#include <gmock/gmock.h>

using namespace Geometry;

TEST(Geometry, CurvesBendTowardsTheMiddlePointAndReachTheEnd) {
    const vec3 from(0), pull(1, 2, 0), to(2, 0, 0);
    // Halfway, the points weigh 0.25, 0.5 and 0.25, so x is 0.5 * 1 + 0.25 * 2 = 1 and y is 0.5 *
    // 2 = 1.
    EXPECT_EQ(vec3(1, 1, 0), OnCurve(from, pull, to, 0.5f));
    // The start is left out: two steps give the middle and the end.
    EXPECT_THAT(Curve(from, pull, to, 2), testing::ElementsAre(vec3(1, 1, 0), to));
}

TEST(Geometry, TheNearestPointIsNeverBeyondTheEnds) {
    const vec3 from(0), to(2, 0, 0);
    EXPECT_EQ(vec3(1, 0, 0), Nearest({1, 5, 0}, from, to));
    EXPECT_EQ(to, Nearest({9, 5, 0}, from, to));
    // A line without length must give its only point and not divide by 0.
    EXPECT_EQ(from, Nearest({9, 5, 0}, from, from));
}

TEST(Geometry, LinesEndAndVectorsCanBeShortened) {
    EXPECT_TRUE(IsOnLine({1, 0, 0}, vec3(0), {2, 0, 0}));
    EXPECT_FALSE(IsOnLine({3, 0, 0}, vec3(0), {2, 0, 0}));
    EXPECT_EQ(vec2(3, 4), Shortened(vec2(6, 8), 5));
    EXPECT_EQ(vec3(0, 4, 0), Shortened(vec3(0, 4, 0), 5));
}

TEST(Geometry, AnglesAndNumbersAreWrappedAndRounded) {
    const std::pair<double, double> cases[]{
        {180, SignedAngle(540)},
        {170, SignedAngle(-190)},
        {2, Wrap(7, 5)},
        {4, Wrap(-1, 5)},
        {0, Wrap(-5, 5)},
        {0, Wrap(3, 0)},
        {3, RoundUpFrom(0.25f, 2.25f)},
        {2, RoundUpFrom(0.25f, 2.125f)},
        {2, RoundUpFrom(0.25f, 2)},
        {4, NearestEven(3)},
        {4, NearestEven(5)},
        {8, NearestEven(7)},
        {4, NextEven(3)},
        {4, NextEven(4)},
        {4, NearestPowerOfTwo(5, 64)},
        {8, NearestPowerOfTwo(7, 64)},
        {32, NearestPowerOfTwo(90, 33)},
        {1, NearestPowerOfTwo(-3, 8)},
    };
    // A case is two doubles, so the distance from the first double, halved, is the index of the
    // case.
    for (const auto& [expected, is] : cases) EXPECT_EQ(expected, is) << "case " << (&expected - &cases[0].first) / 2;
}
