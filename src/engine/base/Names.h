#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>

/// Names of types and enumerators as they are in the code, for files and for the log.
namespace Names {

/// Returns a type's name as in the code, such as "Ref<Button>".
std::string Readable(const std::type_info& type);

/// Compares names loosely: "out-quad" is the same as "OutQuad".
bool Same(std::string_view a, std::string_view b);

/// Finds the name of an enumerator at the end of this function's own name, as the compiler writes it.
template <auto enumerator>
constexpr std::string_view Spelled() {
    constexpr std::string_view all = __PRETTY_FUNCTION__;
    constexpr size_t from = all.rfind(' ') + 1;
    constexpr std::string_view full = all.substr(from, all.size() - from - 1);
    constexpr std::string_view last = full.substr(full.rfind(':') + 1);
    // if no enumerator has this value, the compiler writes a cast, such as "(Ease::Kind)11"
    return last.find(')') != last.npos ? std::string_view() : last;
}

/// Only enumerators below this number have names. Specialise it for larger enumerations.
template <class Enum>
constexpr int maxEnumerators = 64;

template <class Enum>
constexpr auto table = []<int... numbers>(std::integer_sequence<int, numbers...>) {
    return std::array<std::string_view, sizeof...(numbers)>{Spelled<static_cast<Enum>(numbers)>()...};
}(std::make_integer_sequence<int, maxEnumerators<Enum>>());

/// Returns an enumerator's name, or an empty text if it has none.
template <class Enum>
std::string_view Of(Enum value) {
    auto number = static_cast<int>(value);
    return number >= 0 && number < maxEnumerators<Enum> ? table<Enum>[number] : std::string_view();
}

template <class Enum>
std::optional<Enum> Find(std::string_view name) {
    for (int number = 0; number < maxEnumerators<Enum>; ++number)
        if (!table<Enum>[number].empty() && Same(table<Enum>[number], name)) return static_cast<Enum>(number);
    return std::nullopt;
}

} // namespace Names
