/*
 * Turns the system clock and server timestamps into local time by adding the current UTC offset
 * once, on the way in. After that a moment is a plain count of local seconds, and days, weekdays
 * and texts follow by arithmetic without any time zone. A stopped clock replaces only the current
 * moment; the offset stays real.
 */
#include "engine/time/Calendar.h"

#include "engine/base/Global.h"
#include "engine/base/Numbers.h"

#include <fmt/format.h>

#include <algorithm>
#include <ctime>

namespace Calendar {
namespace {

Global<std::optional<Moment>> stoppedAt;

std::chrono::year_month_day Date(Moment moment) { return std::chrono::year_month_day(Day(moment)); }

} // namespace

Moment Now() {
    if (*stoppedAt) return **stoppedAt;
    auto universal = std::chrono::floor<std::chrono::seconds>(std::chrono::system_clock::now());
    return Moment(universal.time_since_epoch() + UtcOffset());
}

std::chrono::seconds UtcOffset() {
    std::time_t now = std::time(nullptr);
    std::tm local{};
    tzset(); // `localtime_r` alone wouldn't notice that the player has travelled to another time zone
    localtime_r(&now, &local);
    return std::chrono::seconds(local.tm_gmtoff);
}

Moment FromMilliseconds(int64_t utcMilliseconds) {
    return Moment(std::chrono::floor<std::chrono::seconds>(std::chrono::milliseconds(utcMilliseconds)) + UtcOffset());
}

void Set(std::optional<Moment> moment) { *stoppedAt = moment; }

Moment At(int year, int month, int day, int hour, int minute, int second) {
    std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(unsigned(month)),
                                     std::chrono::day(unsigned(day))};
    return std::chrono::local_days(date) + std::chrono::hours(hour) + std::chrono::minutes(minute) +
           std::chrono::seconds(second);
}

// Rounds down, not towards zero, so that times before 1970 keep their own day: -3600 seconds is
// day -1, not day 0.
std::chrono::local_days Day(Moment moment) { return std::chrono::floor<std::chrono::days>(moment); }

int DayOfYear(Moment moment) {
    std::chrono::local_days first(Date(moment).year() / std::chrono::January / 1);
    // 1 February is 31 days after 1 January, so it gives 32.
    return int((Day(moment) - first).count()) + 1;
}

int Weekday(Moment moment) { return int(std::chrono::weekday(Day(moment)).c_encoding()); }

std::string DayText(Moment moment) {
    auto date = Date(moment);
    return fmt::format("{:04}-{:02}-{:02}", int(date.year()), unsigned(date.month()), unsigned(date.day()));
}

std::string Text(Moment moment) {
    std::chrono::hh_mm_ss time(moment - Day(moment));
    return fmt::format("{} {:02}:{:02}:{:02}", DayText(moment), time.hours().count(), time.minutes().count(),
                       time.seconds().count());
}

std::optional<Moment> Read(std::string_view text) {
    static constexpr std::string_view form = "0000-00-00 00:00:00";
    if (text.size() != form.size() && text.size() != 10) return {};
    // Digits must stand where the form has zeros, and separators must match. Only then can
    // `number` dereference its result unchecked.
    for (size_t i = 0; i < text.size(); ++i)
        if (form[i] == '0' ? text[i] < '0' || text[i] > '9' : text[i] != form[i]) return {};
    // Fields past the end count as 0, so a date alone means midnight.
    auto number = [&](size_t from, size_t count) {
        return from < text.size() ? *Numbers::Read<int>(text.substr(from, count)) : 0;
    };
    std::chrono::year_month_day date{std::chrono::year(number(0, 4)), std::chrono::month(unsigned(number(5, 2))),
                                     std::chrono::day(unsigned(number(8, 2)))};
    int hour = number(11, 2), minute = number(14, 2), second = number(17, 2);
    // `ok` rejects days such as 30 February. Negative numbers can't occur, since signs fail the
    // check above.
    if (!date.ok() || hour > 23 || minute > 59 || second > 59) return {};
    return At(number(0, 4), number(5, 2), number(8, 2), hour, minute, second);
}

std::string LengthText(std::chrono::seconds length) {
    // `hh_mm_ss` drops the sign, so without the limit -5 seconds would show as 0:05. Hours don't
    // wrap: 90000 seconds is 25:00:00.
    const std::chrono::hh_mm_ss time(std::max(length, std::chrono::seconds(0)));
    const auto hours = time.hours().count(), minutes = time.minutes().count(), seconds = time.seconds().count();
    return hours > 0 ? fmt::format("{}:{:02}:{:02}", hours, minutes, seconds)
                     : fmt::format("{}:{:02}", minutes, seconds);
}

} // namespace Calendar
