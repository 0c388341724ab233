#pragma once
#include "core/Event.h"
#include "core/Values.h"

/// Counts what the player does in a day, and notices when the next day begins.
namespace Daily {

constexpr Calendar::Moment never = std::chrono::local_days(std::chrono::January / 1 / 2000);

/// Reports a new day that begins while the game is running.
inline Event<> NewDay;

STORED(int, ratingRequests, "OpenRateUsCount", 0);
STORED(int, threeStarRuns, "DayAchieveThreeStarCount", 0);
STORED(int, resultsShown, "DayShowSettlementWndCount", 0);
/// The longest absence, in days, since the player was last welcomed back.
STORED(int, daysAway, "DaysAway", 0);

/// On a new day, updates `daysAway` and resets the three counters above it. Call this at the start and whenever a day
/// may have passed.
void CheckNewDay();

/// Returns true if `one` is on a later day than `other`. Also returns true if `other` is more than a day ahead, because
/// it was saved while the clock was wrong. Otherwise players would get no daily rewards until that date.
inline bool IsNewerDay(Calendar::Moment one, Calendar::Moment other) {
    return Calendar::Day(one) > Calendar::Day(other) || other > one + std::chrono::days(1);
}
/// Not used yet. Returns true if `one` is in a later hour than `other`.
inline bool IsNewerHour(Calendar::Moment one, Calendar::Moment other) {
    return std::chrono::floor<std::chrono::hours>(one) > std::chrono::floor<std::chrono::hours>(other);
}
/// Returns the current time in UTC. Use it to measure how long something lasts, because summer time doesn't affect it.
inline Calendar::Moment UniversalNow() { return Calendar::Now() - Calendar::UtcOffset(); }
/// Returns how much is left of a period that started at `since`. Returns 0 when it is over, or if the clock was set
/// back.
inline std::chrono::seconds TimeLeft(Calendar::Moment since, std::chrono::seconds length,
                                     Calendar::Moment now = Calendar::Now()) {
    const auto left = since + length - now;
    return left > std::chrono::seconds(1) && left <= length ? left : std::chrono::seconds(0);
}
inline bool IsWithin(Calendar::Moment since, std::chrono::minutes length) {
    return TimeLeft(since, length).count() > 0;
}

} // namespace Daily
