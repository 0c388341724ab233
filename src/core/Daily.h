#pragma once
#include "core/Values.h"

namespace CommonUtils {
/// Whether the first moment lies on a later day, or in a later hour, than the second.
inline bool IsNewerDay(Calendar::Moment one, Calendar::Moment other) {
    return Calendar::Day(one) > Calendar::Day(other);
}
inline bool IsNewerHour(Calendar::Moment one, Calendar::Moment other) {
    return std::chrono::floor<std::chrono::hours>(one) > std::chrono::floor<std::chrono::hours>(other);
}
/// Whether something that lasts for a while from that moment on still does. A clock that was set back ends it.
inline bool IsWithin(Calendar::Moment since, std::chrono::minutes length) {
    const auto left = since + length - Calendar::Now();
    return left > std::chrono::seconds(1) && left <= length;
}
} // namespace CommonUtils

/// What counts for a day.
namespace GameContext {

constexpr Calendar::Moment never = std::chrono::local_days(std::chrono::January / 1 / 2000);

STORED(int, OpenRateUsCount, 0);
STORED(int, DayAchieveThreeStarCount, 0);
STORED(int, DayShowSettlementWndCount, 0);
/// At every start: the counters above begin anew with a new day.
void CheckNewDay();

/// Two songs are free every day; -1 is none yet.
STORED(Calendar::Moment, DailyFreeSongTime, never);
STORED(int, DailyFreeSongID, -1);
STORED(int, DailyFreeSongID2, -1);
STORED(int, LastDayDailyFreeSongID, -1);
STORED(int, LastDayDailyFreeSongID2, -1);
STORED_BY_ID(bool, DailySongPlayed, false);
inline bool isDailyFreeSong(int song) {
    return DailyFreeSongID >= 0 && (song == DailyFreeSongID || song == DailyFreeSongID2);
}

} // namespace GameContext
