/*
 * Checks how a pulse grows and shrinks after accents and beat lines, using fixed times instead of
 * a running clock.
 */
#include "world/BeatPulse.h"

#include <gtest/gtest.h>

TEST(BeatPulse, GrowsForHalfABeatAndThenShrinksAgain) {
    BeatPulse pulse;
    // At 120 beats per minute a beat lasts 0.5 seconds, so the pulse peaks at 10.25 and is back to
    // 0 at 10.5.
    pulse.SetTempo(120);
    pulse.Accent(10);
    EXPECT_EQ(vec2(0), pulse.At(10));
    EXPECT_NEAR(1, pulse.At(10.2499).x, 1e-3f);
    EXPECT_NEAR(0, pulse.At(10.5).x, 1e-3f);
    EXPECT_EQ(vec3(1, 1.5f, 1), BeatPulse::Size(Pulse::House, {1, 0}));
}

TEST(BeatPulse, IgnoresABeatLineRightAfterAnAccent) {
    BeatPulse pulse;
    pulse.Accent(10);
    // 0.05 seconds after the accent is too soon, but 0.2 seconds is accepted.
    pulse.BeatLine(10.05);
    EXPECT_EQ(0, pulse.At(10.2).y);
    pulse.BeatLine(10.2);
    EXPECT_GT(pulse.At(10.3).y, 0);
}

TEST(BeatPulse, ANewPulseStartsFromTheCurrentSize) {
    BeatPulse pulse;
    pulse.Accent(10);
    const vec2 before = pulse.At(10.4);
    pulse.Accent(10.4);
    EXPECT_EQ(before, pulse.At(10.4));
}
