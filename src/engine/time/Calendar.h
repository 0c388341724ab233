#pragma once
#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Date and time of day as the player's clock shows them, to the second. They are added and compared like numbers.
///
///     if (Calendar::Now() - trialStart < std::chrono::minutes(30)) …
///     if (Calendar::Day(Calendar::Now()) > Calendar::Day(lastVisit)) …
namespace Calendar {

using Moment = std::chrono::local_seconds;

Moment Now();
std::chrono::seconds Offset(); ///< from universal time
/// A moment as servers count it: milliseconds since 1970, the same everywhere.
Moment FromMilliseconds(int64_t universal);

/// The clock stands at this moment until it is set again; with none it runs by itself.
void Set(std::optional<Moment> moment);

Moment At(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
std::chrono::local_days Day(Moment moment);
int DayOfYear(Moment moment); ///< 1 is the first of January
int Weekday(Moment moment);   ///< 0 is Sunday

std::string DayText(Moment moment);                ///< 2026-12-31
std::string Text(Moment moment);                   ///< 2026-12-31 23:59:59
std::optional<Moment> Read(std::string_view text); ///< either of them
/// How long something lasts: 0:07, 29:59, 14:59:59. Below 0 it is over, which reads 0:00.
std::string LengthText(std::chrono::seconds length);

} // namespace Calendar
