/*
 * Checks with fixed times how Daily decides that a new day or hour has begun, also when the kept
 * time lies in the future.
 */
#include "core/Daily.h"

#include <gtest/gtest.h>

TEST(Daily, AWrongClockDoesNotDelayTheNextDay) {
    const auto now = Calendar::At(2026, 3, 10, 9);
    // Seen from 10 March, 9:00, a kept time 23 hours ahead still counts as today, but one 25 hours
    // ahead must come from a wrong clock and lets the new day begin.
    const std::pair<Calendar::Moment, bool> cases[] = {
        {Daily::never, true},
        {Calendar::At(2026, 3, 9, 23, 59), true},
        {Calendar::At(2026, 3, 10), false},
        {Calendar::At(2026, 3, 11, 8), false}, // later than now, because the player has flown west since
        {Calendar::At(2026, 3, 11, 10), true},
        {Calendar::At(2027, 3, 10), true},
    };
    for (const auto& [kept, isNewer] : cases) EXPECT_EQ(isNewer, Daily::IsNewerDay(now, kept)) << Calendar::Text(kept);
    // The hour on the clock counts and not the time passed: one minute is enough here, while 59
    // minutes within the same hour aren't.
    EXPECT_TRUE(Daily::IsNewerHour(now, Calendar::At(2026, 3, 10, 8, 59)));
    EXPECT_FALSE(Daily::IsNewerHour(Calendar::At(2026, 3, 10, 9, 59), now));
}
