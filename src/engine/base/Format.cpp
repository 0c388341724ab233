/*
 * Replaces numbered placeholders in a text with values. Format scans the text once and passes the
 * inside of each pair of braces to Fill, which looks up, formats and pads the value. If Fill
 * returns nullopt, Format drops its partial result and returns the original text.
 */
#include "engine/base/Format.h"

#include <fmt/format.h>

#include <cstdlib>

namespace {

/// Returns the text for a placeholder such as `0`, `1,6` or `0:0.00`, or nullopt if it is invalid.
std::optional<std::string> Fill(std::string_view placeholder, std::span<const FormatValue> values) {
    std::string_view pattern;
    // The pattern is split off first, so that a comma in it isn't taken for a width. `0,6:0.00`
    // becomes index 0, width 6 and pattern `0.00`.
    if (size_t colon = placeholder.find(':'); colon != placeholder.npos) {
        pattern = placeholder.substr(colon + 1);
        placeholder = placeholder.substr(0, colon);
    }
    int width = 0;
    if (size_t comma = placeholder.find(','); comma != placeholder.npos) {
        auto wanted = Numbers::Read<int>(placeholder.substr(comma + 1));
        if (!wanted || std::abs(*wanted) > 1000) return {};
        width = *wanted;
        placeholder = placeholder.substr(0, comma);
    }
    auto index = Numbers::Read<unsigned>(placeholder);
    if (!index || *index >= values.size()) return {};

    const FormatValue& value = values[*index];
    std::string text = value.text;
    if (value.number && !pattern.empty()) {
        auto patterned = Numbers::Text(*value.number, pattern);
        if (!patterned) return {};
        text = *patterned;
    }
    // A negative width aligns left, and a positive one right. Longer texts aren't cut.
    return width < 0 ? fmt::format("{:<{}}", text, -width) : fmt::format("{:>{}}", text, width);
}

} // namespace

std::string Format(std::string_view format, std::span<const FormatValue> values) {
    std::string result;
    for (size_t i = 0; i < format.size(); i++) {
        if (format[i] != '{' && format[i] != '}') {
            result += format[i];
        } else if (i + 1 < format.size() && format[i + 1] == format[i]) {
            // Adds one brace and skips its twin. `{{{0}}}` with the value 5 becomes `{5}`.
            result += format[i++];
        } else {
            size_t end = format.find('}', i);
            if (format[i] == '}' || end == format.npos) return std::string(format);
            auto text = Fill(format.substr(i + 1, end - i - 1), values);
            if (!text) return std::string(format);
            result += *text;
            // Goes on behind the placeholder, so braces within an inserted value aren't
            // interpreted.
            i = end;
        }
    }
    return result;
}
