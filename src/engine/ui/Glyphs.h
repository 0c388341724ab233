#pragma once
#include "engine/render/Painter.h"
#include "engine/ui/TextLayout.h"

/// Draws letters and icons. Each is rendered at its final size and kept in one shared texture, so that a whole window
/// of them takes a single draw call.
namespace Glyphs {

/// Draws a text below `corner`, the upper left corner of its room. `align` places it within `width`: 0 at the left, 0.5
/// in the middle, 1 at the right. With 0, the lines of an Arabic text are still aligned on the right.
void DrawText(Painter& painter, const TextLayout& layout, const TextStyle& style, vec2 corner, float width, float align,
              Colour colour);

/// Draws an icon into a square around `middle`.
void DrawIcon(Painter& painter, std::string_view name, vec2 middle, float size, Colour colour);

/// Called after each frame is put together. Returns true if the texture was full: it has been emptied, and the frame
/// must be put together again.
bool EmptyIfFull();

} // namespace Glyphs
