#pragma once
#include "engine/base/Numbers.h"

#include <span>
#include <string>
#include <string_view>

/// One value for a place in a text: a text or a number.
struct FormatValue {
    FormatValue(std::string_view words) : text(words) {}
    FormatValue(const std::string& words) : text(words) {}
    FormatValue(const char* words) : text(words) {}
    template <class Number>
        requires std::is_arithmetic_v<Number>
    FormatValue(Number value) : text(Numbers::Text(value)), number(double(value)) {}

    std::string text;
    std::optional<double> number;
};

/// Fills the numbered places of a text that designers or translators wrote: `{0}`, `{1,6}` (six wide), `{0:0.00}`
/// (by a pattern of Numbers::Text), `{{` for a brace. A text with a fault shows as it was written.
std::string Format(std::string_view form, std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view form, const Values&... values) {
    const std::array<FormatValue, sizeof...(Values)> all{FormatValue(values)...};
    return Format(form, std::span<const FormatValue>(all));
}
