#pragma once
#include "engine/base/Format.h"

/// Not used yet. Formats a number with custom digits: `digitFormat` is applied to each digit, then `wholeFormat` to all
/// of them together. If the number is negative, `wholeFormat` gets an empty text.
inline std::string FormatDigits(int64_t number, std::string_view digitFormat, std::string_view wholeFormat = "{0}") {
    std::string digits;
    if (number >= 0)
        for (char digit : std::to_string(number)) digits += Format(digitFormat, std::string(1, digit));
    return Format(wholeFormat, digits);
}
