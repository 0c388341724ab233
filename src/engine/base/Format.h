#pragma once
#include "engine/base/Numbers.h"

#include <span>
#include <string>
#include <string_view>

/// A value for a placeholder: a text or a number.
struct FormatValue {
    FormatValue(std::string_view words) : text(words) {}
    FormatValue(const std::string& words) : text(words) {}
    FormatValue(const char* words) : text(words) {}
    template <class Number>
        requires std::is_arithmetic_v<Number>
    FormatValue(Number value) : text(Numbers::Text(value)), number(double(value)) {}

    std::string text;
    std::optional<double> number; ///< nullopt for texts
};

/// Fills in the placeholders of a text: `{0}`, `{1,6}` (at least six characters wide), `{0:0.00}` (a pattern, see
/// Numbers::Text). `{{` and `}}` become single braces. A text with an invalid placeholder is returned unchanged.
std::string Format(std::string_view format, std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view format, const Values&... values) {
    const std::array<FormatValue, sizeof...(Values)> all{FormatValue(values)...};
    return Format(format, std::span<const FormatValue>(all));
}
