#pragma once
#include <string_view>
#include <typeinfo>
#include <utility>

/// Logs the current exception and where it comes from. Call it only in a catch block.
void LogException(const std::type_info& source, std::string_view place);

/// Runs a call from the engine into the game. If it throws, the exception is logged and the game carries on.
template <class Source, class Call>
void Guard(const Source& source, std::string_view place, Call&& call) {
    try {
        std::forward<Call>(call)();
    } catch (...) {
        LogException(typeid(source), place);
    }
}
