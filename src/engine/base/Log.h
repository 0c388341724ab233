#pragma once
#include <fmt/format.h>

#include <atomic>
#include <functional>
#include <string>
#include <string_view>

/// Lines for whoever looks after the game. Every failure is told here once, by the name of its culprit.
///
///     Log::Warning("{}: no picture of that name", name);
namespace Log {

enum class Level { Debug = 1, Info, Warning, Error, Nothing };

/// The lowest that is written. What is below it isn't even put together.
inline std::atomic<Level> lowest = Level::Debug;

void Write(Level level, std::string_view line);

/// Sees every line as well: tests ask for what was said, the developer panel shows it. An empty one ends it.
void Listen(std::function<void(Level, std::string_view)> listener);

/// From now on warnings and errors stay in this file, for who starts the game without a terminal.
void WriteErrorsTo(const std::string& file);

/// Adds lines to a file that stays small: "events.log" becomes "events.old.log" when it is full, and then goes.
bool Append(const std::string& file, std::string_view lines);

template <class... Values>
void Tell(Level level, fmt::format_string<Values...> form, Values&&... values) {
    if (level >= lowest) Write(level, fmt::format(form, std::forward<Values>(values)...));
}

template <class... Values>
void Debug(fmt::format_string<Values...> form, Values&&... values) {
    Tell(Level::Debug, form, std::forward<Values>(values)...);
}

template <class... Values>
void Info(fmt::format_string<Values...> form, Values&&... values) {
    Tell(Level::Info, form, std::forward<Values>(values)...);
}

template <class... Values>
void Warning(fmt::format_string<Values...> form, Values&&... values) {
    Tell(Level::Warning, form, std::forward<Values>(values)...);
}

template <class... Values>
void Error(fmt::format_string<Values...> form, Values&&... values) {
    Tell(Level::Error, form, std::forward<Values>(values)...);
}

} // namespace Log
