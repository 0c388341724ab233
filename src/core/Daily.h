#pragma once
#include "core/Event.h"
#include "core/Values.h"

/// The player's days: what counts for one, and when the next begins.
namespace Daily {

constexpr Calendar::Moment never = std::chrono::local_days(std::chrono::January / 1 / 2000);

/// A new day has begun while the game runs.
inline Event<> Begins;

STORED(int, OpenRateUsCount, "OpenRateUsCount", 0);
STORED(int, DayAchieveThreeStarCount, "DayAchieveThreeStarCount", 0);
STORED(int, DayShowSettlementWndCount, "DayShowSettlementWndCount", 0);
/// The longest absence, in days, since the player was last welcomed back.
STORED(int, daysAway, "DaysAway", 0);

/// At the start and whenever a day may have passed: the counters above begin anew with a new one.
void CheckNewDay();

/// Whether the first moment lies on a later day, or in a later hour, than the second. One that was kept by a clock more
/// than a day ahead counts as never: else what comes once a day would stay away until then.
inline bool IsNewerDay(Calendar::Moment one, Calendar::Moment other) {
    return Calendar::Day(one) > Calendar::Day(other) || other > one + std::chrono::days(1);
}
inline bool IsNewerHour(Calendar::Moment one, Calendar::Moment other) {
    return std::chrono::floor<std::chrono::hours>(one) > std::chrono::floor<std::chrono::hours>(other);
}
/// The player's clock without his zone: for what lasts a while, also when the clocks are changed meanwhile.
inline Calendar::Moment Universal() { return Calendar::Now() - Calendar::UtcOffset(); }
/// What is left of something that lasts for a while from that moment on; 0 at its end, and when a clock was set back.
inline std::chrono::seconds Left(Calendar::Moment since, std::chrono::minutes length,
                                 Calendar::Moment now = Calendar::Now()) {
    const auto left = since + length - now;
    return left > std::chrono::seconds(1) && left <= length ? left : std::chrono::seconds(0);
}
inline bool IsWithin(Calendar::Moment since, std::chrono::minutes length) { return Left(since, length).count() > 0; }

} // namespace Daily
