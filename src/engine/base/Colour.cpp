/*
 * Converts colours between hexadecimal text and parts from 0 to 1, with two digits for each part
 * or one in the short forms.
 */
#include "engine/base/Colour.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>

std::optional<Colour> Colour::Parse(std::string_view text) {
    if (text.starts_with('#')) text.remove_prefix(1);
    size_t length = text.size();
    if (length != 3 && length != 4 && length != 6 && length != 7 && length != 8) return {};
    if (text.find_first_not_of("0123456789abcdefABCDEF") != text.npos) return {};

    size_t digits = length == 6 || length == 8 ? 2 : 1;
    auto part = [&](size_t index) {
        int value = 0;
        const char* first = text.data() + index * digits;
        std::from_chars(first, first + digits, value, 16);
        // Multiplying by 17 doubles a single digit: `D` is 13, and 13 * 17 = 221 = `DD`.
        return float(digits == 2 ? value : value * 17) / 255;
    };
    return Colour{part(0), part(1), part(2), length == 4 || length == 8 ? part(3) : 1};
}

std::string Colour::Text() const {
    // Clamping keeps each part within two digits. An alpha of 0.5 gives 127.5, which rounds to
    // 128, or `80`.
    auto byte = [](float part) { return int(std::lround(glm::clamp(part, 0.0f, 1.0f) * 255)); };
    std::string text = fmt::format("#{:02X}{:02X}{:02X}", byte(r), byte(g), byte(b));
    return byte(a) == 255 ? text : text + fmt::format("{:02X}", byte(a));
}
