#pragma once
#include "engine/base/Gradient.h"
#include "engine/ui/Control.h"

/// Recolours what the components before it have drawn: a text (as a whole or letter by letter), a panel, an image.
/// Panels and images only take colours at their corners, so `Radial` and `Diamond` make them a single colour. If
/// nothing has been drawn before the gradient, it fills the rectangle, but `Radial` and `Diamond` leave out the
/// corners.
///
///     { "is": ["Text", "UIGradient"], "style": "title", "text": "New best", "gradient": { 0: "gold", 1: "white" } }
///     { "is": ["Panel", "UIGradient"], "shape": "corners", "corners": ["cyan", "violet", "ink", "rose"] }
class UIGradient final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    enum Shape : int {
        Horizontal, ///< from left to right
        Vertical,   ///< from bottom to top
        Radial,     ///< from the middle to the edges
        Diamond,
        Angle,  ///< 0 degrees: from bottom to top; 90: from left to right
        Corners ///< blends the four colours in `corners`
    };
    Shape shape = Vertical;
    enum Blend : int {
        Override,
        Add,
        Multiply,
        Screen,
        Overlay,
        HardLight,
        SoftLight,
        VividLight,
        ColorDodge,
        ColorBurn,
        LinearBurn
    };
    Blend blend = Multiply; ///< how the gradient mixes with the colours already drawn
    Gradient gradient;
    std::array<Colour, 4> corners{}; ///< clockwise from the upper left
    float angle = 0, offset = 0;     ///< the angle in degrees; `offset` moves the colours towards the end
    bool each = false;               ///< colours every letter on its own, not the text as a whole
    bool trueAngle = false;          ///< measures the angle in the real rectangle, not in a square stretched to fit it
    FIELDS(shape, blend, gradient, corners, angle, offset, each, trueAngle)

    /// Returns the colour at a place: (0, 0) is the lower left corner, (1, 1) the upper right one.
    Colour At(vec2 place, float widthByHeight = 1) const;
    static Colour Blended(Colour below, Colour own, Blend how);

    void Draw(Painter& painter) const override;

private:
    void DrawAlone(Painter& painter) const;
};

/// Draws an outline around letters and icons, by drawing the next component eight more times, slightly shifted.
///
///     { "is": ["Outline", "Text"], "outline": "ink", "reach": [3, 3], "style": "score", "text": "47" }
class Outline final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    Colour outline{0, 0, 0, 1};
    vec2 reach{2, 2};  ///< width of the outline in units, horizontally and vertically
    bool fades = true; ///< the outline fades together with the letters
    FIELDS(outline, reach, fades)

    void Draw(Painter& painter) const override;
};

/// Underlines the text of its object.
///
///     { "is": ["Text", "Underline"], "text": "@privacy" }
class Underline final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float below = 4, thickness = 3; ///< in units; `below` is the distance from the letters
    FIELDS(below, thickness)

    void Draw(Painter& painter) const override;
};
