#pragma once
#include "engine/render/Painter.h"
#include "engine/ui/TextLayout.h"

/// Draws letters and icons. Each is rendered at the size at which it appears and kept in one shared texture, so that a
/// whole window of them takes one draw call.
namespace Glyphs {

/// Draws a text below `corner`, the upper left corner of its room. `align` places each line within `width`: 0 at its
/// start, 0.5 in the middle, 1 at its end. Lines read from the right start at the right.
void DrawText(Painter& painter, const TextLayout& layout, const TextStyle& style, vec2 corner, float width, float align,
              Colour colour);

/// Draws an icon into a square around `middle`.
void DrawIcon(Painter& painter, std::string_view name, vec2 middle, float size, Colour colour);

/// Called after each frame is put together. Returns true if the texture was full: it has been emptied, and the frame
/// must be put together again.
bool EmptyIfFull();

} // namespace Glyphs
