#pragma once
#include "engine/base/Gradient.h"
#include "engine/ui/Control.h"

/// Colours anew what the parts before it have drawn: a text over all its letters or each for itself, a panel, a
/// picture. Alone on its object it fills that, as an ellipse where the shape is radial.
///
///     { "is": ["Text", "UIGradient"], "style": "title", "text": "New best", "gradient": { 0: "gold", 1: "white" } }
///     { "is": ["Panel", "UIGradient"], "shape": "corners", "corners": ["cyan", "violet", "ink", "dusk"] }
class UIGradient final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    enum Shape : int {
        Horizontal, ///< from the left
        Vertical,   ///< from below
        Radial,     ///< from the middle to the edges
        Diamond,
        Angle,  ///< 0 degrees: from below; 90: from the left
        Corners ///< those of the whole, and with `each` those of every letter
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
    Blend blend = Multiply; ///< with the colours that are there
    Gradient gradient;
    std::array<Colour, 4> corners{}; ///< upper left, then clockwise
    float angle = 0, offset = 0;     ///< the offset moves the colours towards the end
    bool each = false;
    bool trueAngle = false; ///< seen on the whole, and not on a square that is stretched to it
    FIELDS(shape, blend, gradient, corners, angle, offset, each, trueAngle)

    /// The colour at a place, counted from 0 at the lower left to 1.
    Colour At(vec2 place, float widthByHeight = 1) const;
    static Colour Blended(Colour below, Colour own, Blend how);

    void Draw(Painter& painter) const override;

private:
    void DrawAlone(Painter& painter) const;
};

/// A line around letters and icons: the part after it is drawn eight times more, a little aside.
///
///     { "is": ["Outline", "Text"], "outline": "ink", "reach": [3, 3], "style": "score", "text": "47" }
class Outline final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    Colour outline{0, 0, 0, 1};
    vec2 reach{2, 2};
    bool fades = true; ///< with what it surrounds
    FIELDS(outline, reach, fades)

    void Draw(Painter& painter) const override;
};

/// A line below the words of its object, as long as they are.
///
///     { "is": ["Text", "Underline"], "text": "@privacy" }
class Underline final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float below = 4, thickness = 3;
    FIELDS(below, thickness)

    void Draw(Painter& painter) const override;
};
