#pragma once
#include "engine/base/Format.h"
#include "engine/base/Log.h"

/// The game's own log: what is below the chosen level is neither put together nor written.
///
///     GameLog::Warn("{0}: no chart, {1} tried", song.Name, file);
namespace GameLog {

enum class EDebugLevel { Debug = 1, Info, Warn, Error, Exception };

inline EDebugLevel DebugLevel{}; ///< the lowest that is written; none chosen: everything

template <class... Values>
void Write(EDebugLevel level, std::string_view mark, Log::Level kind, std::string_view message,
           const Values&... values) {
    if (DebugLevel > level) return;
    if constexpr (sizeof...(values) > 0)
        Log::Write(kind, std::string(mark) + Format(message, values...));
    else
        Log::Write(kind, std::string(mark) + std::string(message));
}

template <class... Values>
void Debug(std::string_view message, const Values&... values) {
    Write(EDebugLevel::Debug, "[DEBUG]--", Log::Level::Info, message, values...);
}
template <class... Values>
void Info(std::string_view message, const Values&... values) {
    Write(EDebugLevel::Info, "[INFO]--", Log::Level::Info, message, values...);
}
template <class... Values>
void Warn(std::string_view message, const Values&... values) {
    Write(EDebugLevel::Warn, "[WARN]--", Log::Level::Warning, message, values...);
}
template <class... Values>
void Error(std::string_view message, const Values&... values) {
    Write(EDebugLevel::Error, "[ERROR]--", Log::Level::Error, message, values...);
}

} // namespace GameLog
