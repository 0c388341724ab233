#pragma once
#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Dates and times in the player's time zone, to the second. Moments can be compared and subtracted.
///
///     if (Calendar::Day(Calendar::Now()) > Calendar::Day(lastVisit)) …
namespace Calendar {

using Moment = std::chrono::local_seconds;

Moment Now();
std::chrono::seconds UtcOffset(); ///< local time minus UTC
/// Converts a server's timestamp: milliseconds since 1970, UTC.
Moment FromMilliseconds(int64_t utcMilliseconds);

/// Stops the clock at a moment, for tests and developers. nullopt returns to the real time.
void Set(std::optional<Moment> moment);

Moment At(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
std::chrono::local_days Day(Moment moment);
int DayOfYear(Moment moment); ///< 1 is 1 January
int Weekday(Moment moment);   ///< 0 is Sunday

std::string DayText(Moment moment);                ///< 2026-12-31
std::string Text(Moment moment);                   ///< 2026-12-31 23:59:59
std::optional<Moment> Read(std::string_view text); ///< reads the formats of `DayText` and `Text`
/// Formats a duration: 0:07, 29:59, 14:59:59. Negative durations become 0:00.
std::string LengthText(std::chrono::seconds length);

} // namespace Calendar
