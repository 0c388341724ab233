#include "core/Daily.h"

namespace {

STORED(Calendar::Moment, lastStart, "LastStart", Daily::never);
/// The latest start so far, even if the clock has been set back since.
STORED(Calendar::Moment, latestStart, "LatestStart", Daily::never);
Value<Calendar::Moment> today{Daily::never}; ///< when this session noticed that the current day had begun

/// Returns the latest start of the game, or `never`. Leaves out starts that are more than a month ahead, because the
/// clock was wrong then. Other future starts count. Otherwise players could get a welcome-back gift by setting their
/// clock back and forth.
Calendar::Moment LatestStart(Calendar::Moment now) {
    constexpr std::chrono::days maxAhead(31);
    Calendar::Moment latest = Daily::never;
    for (const auto start : {*latestStart, *lastStart})
        if (start <= now + maxAhead) latest = std::max(latest, start);
    return latest;
}

/// Updates `daysAway` and resets the counters on the first start of a day, or at midnight.
void CountDay(Calendar::Moment now) {
    const Calendar::Moment latest = LatestStart(now);
    if (latest != Daily::never)
        Daily::daysAway = std::max(*Daily::daysAway, int((Calendar::Day(now) - Calendar::Day(latest)).count()));
    latestStart = std::max(latest, now);
    lastStart = now;
    for (auto* count : {&Daily::ratingRequests, &Daily::threeStarRuns, &Daily::resultsShown}) *count = 0;
}

} // namespace

void Daily::CheckNewDay() {
    const auto now = Calendar::Now();
    const bool hasJustBegun = today != never && IsNewerDay(now, today);
    if (today == never || hasJustBegun) today = now;
    if (Calendar::Day(now) != Calendar::Day(lastStart)) CountDay(now); // not `>`: the clock may have been set back
    if (hasJustBegun) NewDay();
}
