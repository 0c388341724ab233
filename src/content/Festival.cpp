/*
 * Works out the festival's dates and decides from them what the player sees. `Begin()` and
 * `BestRunsEnd()` are counted from `End()`, which comes from a switch or the calendar, so moving
 * the end moves the whole festival. The dates are worked out anew at each call.
 */
#include "content/Festival.h"

#include "content/BestRuns.h"
#include "content/Languages.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "data/SongTable.h"
#include "data/TableParser.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

#include <fmt/format.h>

static constexpr std::chrono::days length{20}, resultDays{7};

/// Reads a moment such as "2026_12_26_23_59_59". A date without a time means the end of that day.
static std::optional<Calendar::Moment> ReadEnd(std::string_view text) {
    std::vector<int> numbers;
    // A part that isn't a number becomes -1 instead of being dropped, so the count of parts stays
    // right.
    for (const auto part : TableParser::Split(text, "_- :", true))
        numbers.push_back(Numbers::Read<int>(part).value_or(-1));
    if (numbers.size() == 3) numbers.insert(numbers.end(), {23, 59, 59});
    if (numbers.size() != 6) return {};
    return Calendar::Read(fmt::format("{:04}-{:02}-{:02} {:02}:{:02}:{:02}", numbers[0], numbers[1], numbers[2],
                                      numbers[3], numbers[4], numbers[5]));
}

/// Returns the end from the switch, or the end of 26 December.
Calendar::Moment Festival::End() {
    // Remembers the last bad text, so that repeated calls don't log the same warning again.
    static Global<std::string> reported;
    const std::string& text = Switches::Now().Xmas_Over_Time;
    const auto end = ReadEnd(text);
    if (end) return *end;
    if (!text.empty() && std::exchange(*reported, text) != text)
        Log::Warning("Xmas_Over_Time: \"{}\" isn't a time like 2026_12_26_23_59_59, ignoring it", text);
    // in early January, last year's festival still counts
    const std::chrono::year_month_day day(Calendar::Day(Calendar::Now() - resultDays));
    // On 2 January 2027, seven days back is 26 December 2026, so the year is 2026. From 8 January
    // on, it is 2027.
    return Calendar::At(int(day.year()), 12, 26, 23, 59, 59);
}

// 26 December minus 20 days is 6 December, at midnight.
Calendar::Moment Festival::Begin() { return Calendar::Day(End()) - length; }
Calendar::Moment Festival::BestRunsEnd() { return End() + resultDays; }

bool Festival::IsOn() {
    const auto now = Calendar::Now();
    return IsCelebrated() && now >= Begin() && now <= End();
}

// Festivals in two successive years are about 365 days apart, while one that a switch moves by a
// few weeks stays below 180.
bool Festival::IsNew() { return std::chrono::abs(Begin() - *lastFestival) > std::chrono::days(180); }

bool Festival::ShowsHeader() {
    const auto now = Calendar::Now();
    const bool isResultWeek = IsCelebrated() && now > End() && now <= BestRunsEnd();
    // without a saved date, the snowflakes may be from this festival
    const bool isFromThisFestival = lastFestival == Daily::never || !IsNew();
    // Snowflakes known to be from an earlier festival don't count.
    const bool hasSnowflakes = PlayerAccount::snowflakes > 0 && isFromThisFestival;
    return IsOn() || (isResultWeek && (hasSnowflakes || !BestRuns::OfFestival().empty()));
}

bool Festival::IsCelebrated() {
    return *Languages::current != "Arabic" && SongTable::Instance().TableName() != "songs-arabic";
}
