#pragma once
#include "world/shapes/Shape.h"

#include <string_view>

/// Figures bent from tubes of light, for numbers that stand in the world. Each is 1.2 high, around its own middle.
namespace Glyphs {

constexpr std::string_view all = "0123456789.x";
constexpr float width = 0.95f; ///< from one to the next

MeshData Mesh(char glyph, float thickness = 0.11f);

} // namespace Glyphs
