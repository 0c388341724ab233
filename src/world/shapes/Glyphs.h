#pragma once
#include "world/shapes/Shape.h"

#include <string_view>

/// Digits, `.`, `,` and `x`, made of glowing tubes. Digits are 1.2 units high and centred on the origin.
namespace Glyphs {

constexpr std::string_view all = "0123456789.,x";

/// Returns how wide a text is, in units.
constexpr float Width(std::string_view text) {
    float width = 0;
    for (const char glyph : text) width += glyph == '.' || glyph == ',' ? 0.5f : 0.95f;
    return width;
}

MeshData Mesh(char glyph, float thickness = 0.11f);

} // namespace Glyphs
