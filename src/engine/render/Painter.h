#pragma once
#include "engine/render/DrawList.h"

/// The look of a rounded box.
struct BoxStyle {
    float radius = 0; ///< corner radius; at most half the shorter side
    Colour top{}, bottom{};
    bool isHorizontal = false; ///< `top` is the left colour, and `bottom` the right one
    float edge = 0;            ///< width of the outline, which is inside the box
    Colour edgeColour{};
    float blur = 0;    ///< how far the edge fades out on either side, for shadows and glows
    bool adds = false; ///< brightens what is behind the box instead of covering it, for coloured glows
};

/// A part of a texture. (0, 0) is the texture's upper left corner, and (1, 1) its lower right one.
struct TexturePart {
    vec2 low{0}, high{1};
};

/// Draws the flat parts of the interface, each on top of the ones before.
///
///     DrawList list(DrawList::Interface);
///     Painter painter(list, Screen::Size().x / 1080.0f);      // pixels per unit
///     painter.place = card.ToCanvas();                        // everything that follows is in the card's units
///     painter.Box({-492, -108}, {492, 108}, {.radius = 44, .top = lit, .bottom = dark});
///     painter.Image({-468, -84}, {-300, 84}, *cover);
///
///     Frame frame;
///     frame.Flat({1080, 1920});
///     list.Draw(frame);
///
/// Neighbouring boxes share a draw call, and so do neighbouring images with the same texture. For clipping and 3D
/// models, use the list itself: `list.Clip(low, high)`, or `list.StartModel()` and then `list.Add({.mesh = …})`.
class Painter {
public:
    Painter(DrawList& toList, float pixelsPerUnit) : list(toList), pixelsPerUnit(pixelsPerUnit) {}

    DrawList& list;
    float pixelsPerUnit;
    mat4 place{1};
    float alpha = 1; ///< applies to everything that follows
    float grey = 0;  ///< 1 removes all colour

    /// Starts a selection. `Drawn` returns everything drawn since then, so that effects can change its colours.
    void Begin() { firstSelected = list.cornerCount(); }
    std::span<Corner> Drawn() { return list.CornersFrom(firstSelected); }

    void Box(vec2 low, vec2 high, const BoxStyle& style);
    void Image(vec2 low, vec2 high, const Texture& texture, const TexturePart& part = {}, Colour colour = {});
    /// Draws any other shape. The corners are in the same units as those of a box, and their colours aren't
    /// premultiplied.
    void Shape(const Texture& texture, std::span<const Corner> corners, std::span<const uint32_t> triangles);

private:
    size_t firstSelected = 0; ///< index in `list` of the first corner since `Begin`

    Corner At(vec2 point, vec4 uv, vec4 colour) const;
    void Grid(vec2 low, vec2 high, float radius, float reach, float line, const BoxStyle& style, bool isFilled);
};
