/*
 * Checks when a gate opens again, with the time passed in as a number.
 */
#include "engine/time/TimeGate.h"

#include <gtest/gtest.h>

TEST(TimeGate, OpensAtOnceAndThenAfterTheInterval) {
    TimeGate gate;
    EXPECT_TRUE(gate.Open(2, 10.5));
    EXPECT_FALSE(gate.Open(2, 12.4));
    EXPECT_TRUE(gate.CanOpen(2, 12.5));
    EXPECT_TRUE(gate.Open(2, 12.5));
    EXPECT_FALSE(gate.CanOpen(2, 12.5));
    EXPECT_TRUE(gate.CanOpen(0, 12.5)); // an interval of 0 means no limit
}

TEST(TimeGate, StaysAlignedToTheClock) {
    TimeGate gate;
    EXPECT_TRUE(gate.OpenInStep(1, 5.3));
    // 1.6 have passed since 5.3, yet the gate waits for the whole number 7.
    EXPECT_FALSE(gate.OpenInStep(1, 6.9));
    EXPECT_TRUE(gate.OpenInStep(1, 7.1));
}
