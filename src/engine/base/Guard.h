#pragma once
#include <string_view>
#include <typeinfo>
#include <utility>

/// Logs the exception that is being handled, with its source. For catch blocks.
void LogException(const std::type_info& source, std::string_view place);

/// Every call from the engine into the game runs in one: an exception ends that call, everybody else goes on.
template <class Source, class Call>
void Guard(const Source& source, std::string_view place, Call&& call) {
    try {
        std::forward<Call>(call)();
    } catch (...) {
        LogException(typeid(source), place);
    }
}
