#pragma once
#include "engine/render/DrawList.h"

/// How a rounded box looks.
struct BoxStyle {
    float radius = 0; ///< at most half of the shorter side
    Colour top{}, bottom{};
    bool sideways = false; ///< `top` is the left colour, `bottom` the right one
    float edge = 0;        ///< width of a line inside the edge
    Colour edgeColour{};
    float blur = 0;    ///< how far a soft edge reaches to both sides: shadows and glows
    bool adds = false; ///< adds its light, for coloured glows
};

/// A part of a texture, from 0 at the upper left to 1.
struct TexturePart {
    vec2 low{0}, high{1};
};

/// Adds the flat pieces of the interface to a list, each over the ones before.
///
///     DrawList list(DrawList::Interface);
///     Painter painter(list, Screen::Size().x / 1080.0f);      // pixels for one unit
///     painter.place = card.ToCanvas();                        // from here on in the card's own units, y up
///     painter.Box({-492, -108}, {492, 108}, {.radius = 44, .top = lit, .bottom = dark, .edge = 2, .edgeColour =
///     line}); painter.Image({-468, -84}, {-300, 84}, *cover); painter.Image(glyphLow, glyphHigh, letters, {.low =
///     {0.1f, 0.2f}, .high = {0.12f, 0.25f}}, ink); Frame frame; frame.Flat({1080, 1920}); list.Draw(frame);
///
/// Neighbours share a call when both are boxes, or both are images with the same texture. Clipping and models are
/// the list's: `list.Clip(low, high)`; `list.StartModel()`, then `list.Add({.mesh = …})`.
class Painter {
public:
    Painter(DrawList& itsList, float pixelsForOneUnit) : list(itsList), pixels(pixelsForOneUnit) {}

    DrawList& list;
    float pixels;
    mat4 place{1};
    float alpha = 1; ///< of all that follows
    float grey = 0;  ///< 1: without colour

    /// What was drawn since the last beginning, for effects that colour it anew.
    void Begin() { begun = list.cornerCount(); }
    std::span<Corner> Drawn() { return list.CornersFrom(begun); }

    void Box(vec2 low, vec2 high, const BoxStyle& style);
    void Image(vec2 low, vec2 high, const Texture& texture, const TexturePart& part = {}, Colour colour = {});
    /// Any other shape. Corners in own units, their uv within the texture, colours without alpha multiplied in.
    void Shape(const Texture& texture, std::span<const Corner> corners, std::span<const uint32_t> triangles);

private:
    size_t begun = 0;

    Corner At(vec2 point, vec4 uv, vec4 colour) const;
    void Grid(vec2 low, vec2 high, float radius, float reach, float line, const BoxStyle& style, bool filled);
};
