#include "engine/base/Log.h"

#include "engine/base/Global.h"
#include "engine/store/Files.h"

#include <fmt/chrono.h>

#include <cstdio>
#include <mutex>

namespace Log {
namespace {

constexpr uint64_t maxFileBytes = 500'000;

std::recursive_mutex logMutex;
std::function<void(Level, std::string_view)> currentListener;
std::string errorFile;

constexpr std::string_view labels[] = {"", "[DEBUG]--", "[INFO]--", "[WARN]--", "[ERROR]--"};

const OnReset forget([] { lowestLevel = Level::Debug; });

/// Adds a line to the error file. If that fails, the game stops writing to this file, and the log says so once.
void AddToErrorFile(std::string_view line) {
    const std::string file = std::exchange(errorFile, {});
    if (!file.empty() && Append(file, fmt::format("{:%F %T} {}", fmt::localtime(std::time(nullptr)), line)))
        errorFile = file;
}

} // namespace

void Write(Level level, std::string_view line) {
    std::lock_guard lock(logMutex);
    const std::string text = fmt::format("{}{}\n", labels[int(level)], line);
    std::fwrite(text.data(), 1, text.size(), stderr); // errors are ignored: without a log, the game still works
    if (level >= Level::Warning) AddToErrorFile(text);
    if (currentListener) currentListener(level, line);
}

void Listen(std::function<void(Level, std::string_view)> listener) {
    std::lock_guard lock(logMutex);
    currentListener = std::move(listener);
}

void WriteErrorsTo(const std::string& file) {
    std::lock_guard lock(logMutex);
    errorFile = file;
    if (!file.empty()) Info("Warnings and errors are also written to {}", file);
}

bool Append(const std::string& file, std::string_view lines) {
    const Files::Path path = file;
    if (Files::Length(path).value_or(0) > maxFileBytes)
        Files::Move(path, Files::Path(path).replace_extension(".old.log"));
    return Files::Append(path, lines);
}

} // namespace Log
