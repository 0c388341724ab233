#include "engine/base/Log.h"

#include "engine/base/Global.h"
#include "engine/store/Files.h"

#include <fmt/chrono.h>

#include <cstdio>
#include <mutex>

namespace Log {
namespace {

constexpr uint64_t mostBytes = 500'000; // of each of the two files

std::recursive_mutex writing;
std::function<void(Level, std::string_view)> listening;
std::string kept;

constexpr std::string_view marks[] = {"", "[DEBUG]--", "[INFO]--", "[WARN]--", "[ERROR]--"};

const OnReset forget([] { lowest = Level::Debug; });

/// A disk that takes nothing more complains here too, once.
void Keep(std::string_view line) {
    const std::string file = std::exchange(kept, {});
    if (!file.empty() && Append(file, fmt::format("{:%F %T} {}", fmt::localtime(std::time(nullptr)), line)))
        kept = file;
}

} // namespace

void Write(Level level, std::string_view line) {
    std::lock_guard lock(writing);
    const std::string text = fmt::format("{}{}\n", marks[int(level)], line);
    std::fwrite(text.data(), 1, text.size(), stderr); // on a full disk the game goes on without its log
    if (level >= Level::Warning) Keep(text);
    if (listening) listening(level, line);
}

void Listen(std::function<void(Level, std::string_view)> listener) {
    std::lock_guard lock(writing);
    listening = std::move(listener);
}

void WriteErrorsTo(const std::string& file) {
    std::lock_guard lock(writing);
    kept = file;
    if (!file.empty()) Info("Warnings and errors stay in {}", file);
}

bool Append(const std::string& file, std::string_view lines) {
    const Files::Path path = file;
    if (Files::Length(path).value_or(0) > mostBytes) Files::Move(path, Files::Path(path).replace_extension(".old.log"));
    return Files::Append(path, lines);
}

} // namespace Log
