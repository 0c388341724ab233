#pragma once
#include "engine/base/Format.h"

/// Nothing of the game calls this yet: numbers on the road are drawn sign by sign (RoadItems).
///
/// A number in signs of one's own: each digit by the first form, all of them together by the second. A negative number
/// has none.
inline std::string FormatDigits(int64_t number, std::string_view digitForm, std::string_view wholeForm = "{0}") {
    std::string digits;
    if (number >= 0)
        for (char digit : std::to_string(number)) digits += Format(digitForm, std::string(1, digit));
    return Format(wholeForm, digits);
}
