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
STORED(int, results, "DayShowSettlementWndCount", 0);
/// The longest absence, in days, since the player was last welcomed back.
STORED(int, daysAway, "DaysAway", 0);

/// Resets the counters above on a new day. Call this at the start and whenever a day may have passed.
void CheckNewDay();

/// Returns true if the first moment is on a later day, or in a later hour, than the second. A second moment that is
/// more than a day ahead was saved with a wrong clock, so anything counts as newer. Otherwise daily rewards would stay
/// away until then.
inline bool IsNewerDay(Calendar::Moment one, Calendar::Moment other) {
    return Calendar::Day(one) > Calendar::Day(other) || other > one + std::chrono::days(1);
}
inline bool IsNewerHour(Calendar::Moment one, Calendar::Moment other) {
    return std::chrono::floor<std::chrono::hours>(one) > std::chrono::floor<std::chrono::hours>(other);
}
/// Returns the time without the player's time zone. Use it to measure how long something lasts, as summer time doesn't
/// affect it.
inline Calendar::Moment UniversalNow() { return Calendar::Now() - Calendar::UtcOffset(); }
/// Returns how much is left of something that started at `since`. Returns 0 when it is over, or if the clock was set
/// back.
inline std::chrono::seconds TimeLeft(Calendar::Moment since, std::chrono::minutes length,
                                     Calendar::Moment now = Calendar::Now()) {
    const auto left = since + length - now;
    return left > std::chrono::seconds(1) && left <= length ? left : std::chrono::seconds(0);
}
inline bool IsWithin(Calendar::Moment since, std::chrono::minutes length) {
    return TimeLeft(since, length).count() > 0;
}

} // namespace Daily
