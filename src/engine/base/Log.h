#pragma once
#include <fmt/format.h>

#include <atomic>
#include <functional>
#include <string>
#include <string_view>

/// Messages for developers. Log each failure once, and start with the file or object that caused it.
///
///     Log::Warning("{}: the image is missing", name);
namespace Log {

enum class Level { Debug = 1, Info, Warning, Error, Nothing };

/// Messages below this level are skipped, and not even formatted. `Nothing` skips them all.
inline std::atomic<Level> lowestLevel = Level::Debug;

void Write(Level level, std::string_view line);

/// Also sends every line to `listener`, which replaces the previous one. Pass an empty function to stop this.
void Listen(std::function<void(Level, std::string_view)> listener);

/// Also writes warnings and errors to a file, for players who start the game without a terminal.
void WriteErrorsTo(const std::string& file);

/// Appends lines to a file of limited size. A full "events.log" replaces "events.old.log", and a new one is started.
bool Append(const std::string& file, std::string_view lines);

template <class... Values>
void WriteFormatted(Level level, fmt::format_string<Values...> format, Values&&... values) {
    if (level >= lowestLevel) Write(level, fmt::format(format, std::forward<Values>(values)...));
}

template <class... Values>
void Debug(fmt::format_string<Values...> format, Values&&... values) {
    WriteFormatted(Level::Debug, format, std::forward<Values>(values)...);
}

template <class... Values>
void Info(fmt::format_string<Values...> format, Values&&... values) {
    WriteFormatted(Level::Info, format, std::forward<Values>(values)...);
}

template <class... Values>
void Warning(fmt::format_string<Values...> format, Values&&... values) {
    WriteFormatted(Level::Warning, format, std::forward<Values>(values)...);
}

template <class... Values>
void Error(fmt::format_string<Values...> format, Values&&... values) {
    WriteFormatted(Level::Error, format, std::forward<Values>(values)...);
}

} // namespace Log
