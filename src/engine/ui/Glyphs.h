#pragma once
#include "engine/render/Painter.h"
#include "engine/ui/Writing.h"

/// Letters and icons, each made in the size in which it is seen and kept in one texture, so that a whole window of them
/// is one draw call.
namespace Glyphs {

/// Draws what was written below `corner`, the upper left one of a room. In its width each line stands at the start (0),
/// in the middle or at the end (1); what is read from the right starts there.
void Write(Painter& painter, const Writing& writing, const TextStyle& style, vec2 corner, float width, float align,
           Colour colour);

/// Draws an icon into a square around a place.
void Icon(Painter& painter, std::string_view name, vec2 middle, float size, Colour colour);

/// After a picture was put together: true when the texture was full. Then there is room again, and the picture has to
/// be put together anew.
bool Tidy();

} // namespace Glyphs
