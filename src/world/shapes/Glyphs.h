#pragma once
#include "world/shapes/Shape.h"

#include <string_view>

/// Figures bent from tubes of light, for numbers that stand in the world. Each is 1.2 high, around its own middle.
namespace Glyphs {

constexpr std::string_view all = "0123456789.,x";

/// The room that they take side by side.
constexpr float Width(std::string_view text) {
    float width = 0;
    for (const char glyph : text) width += glyph == '.' || glyph == ',' ? 0.5f : 0.95f;
    return width;
}

MeshData Mesh(char glyph, float thickness = 0.11f);

} // namespace Glyphs
