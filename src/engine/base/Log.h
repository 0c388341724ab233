#pragma once
#include <fmt/format.h>

#include <functional>
#include <string>
#include <string_view>

/// Lines for whoever looks after the game. Every failure is told here once, by the name of its culprit.
///
///     Log::Warning("{}: no picture of that name", name);
namespace Log {

enum class Level { Info, Warning, Error };

void Write(Level level, std::string_view line);

/// Sees every line as well: tests ask for what was said, the developer panel shows it. An empty one ends it.
void Listen(std::function<void(Level, std::string_view)> listener);

template <class... Values>
void Info(fmt::format_string<Values...> form, Values&&... values) {
    Write(Level::Info, fmt::format(form, std::forward<Values>(values)...));
}

template <class... Values>
void Warning(fmt::format_string<Values...> form, Values&&... values) {
    Write(Level::Warning, fmt::format(form, std::forward<Values>(values)...));
}

template <class... Values>
void Error(fmt::format_string<Values...> form, Values&&... values) {
    Write(Level::Error, fmt::format(form, std::forward<Values>(values)...));
}

} // namespace Log
