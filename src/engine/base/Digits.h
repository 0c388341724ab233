#pragma once
#include "engine/base/Format.h"

/// Nothing in the game calls this yet. `RoadItems` draws each digit of a number by itself.
///
/// Formats a number with custom digits: `digitForm` is applied to each digit, then `wholeForm` to all of them together.
/// A negative number has no digits.
inline std::string FormatDigits(int64_t number, std::string_view digitForm, std::string_view wholeForm = "{0}") {
    std::string digits;
    if (number >= 0)
        for (char digit : std::to_string(number)) digits += Format(digitForm, std::string(1, digit));
    return Format(wholeForm, digits);
}
