#pragma once
#include "engine/base/Maths.h"

#include <optional>
#include <string>
#include <string_view>

/// Red, green, blue and alpha, each from 0 to 1.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    /// Reads `FFD54A`, `#FFD54A80` or the short forms `#FD4` and `#FD48`. If there are seven digits, only the first
    /// three count. Returns nullopt for anything else.
    static std::optional<Colour> Parse(std::string_view text);

    /// Returns `#FFD54A`, or `#FFD54A80` if the colour isn't opaque.
    std::string Text() const;

    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    /// Returns the colour between two others. `fraction` goes from 0 (`from`) to 1 (`to`).
    static constexpr Colour Mix(const Colour& from, const Colour& to, float fraction) {
        auto mix = [fraction](float x, float y) { return x + (y - x) * fraction; };
        return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
    }

    operator vec4() const { return {r, g, b, a}; }
    bool operator==(const Colour&) const = default;
};
