#include "engine/base/Log.h"

#include <cstdio>
#include <mutex>

namespace Log {
namespace {

std::mutex writing;
std::function<void(Level, std::string_view)> listening;

constexpr std::string_view marks[] = {"", "warning: ", "error: "};

} // namespace

void Write(Level level, std::string_view line) {
    std::lock_guard lock(writing);
    const std::string text = fmt::format("{}{}\n", marks[int(level)], line);
    std::fwrite(text.data(), 1, text.size(), stderr); // on a full disk the game goes on without its log
    if (listening) listening(level, line);
}

void Listen(std::function<void(Level, std::string_view)> listener) {
    std::lock_guard lock(writing);
    listening = std::move(listener);
}

} // namespace Log
