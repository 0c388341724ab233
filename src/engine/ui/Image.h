#pragma once
#include "engine/render/Texture.h"
#include "engine/ui/Control.h"
#include "engine/ui/Icon.h"

/// An image, or an icon in one colour.
///
///     { "is": "Image", "icon": "gem", "colour": "lilac", "width": 46 }
///     { "is": "Image", "sprite": "covers/lamps", "radius": "inner", "width": 168, "height": 168 }
///
/// The image may arrive later, for example from a download. Until then, nothing is drawn.
class Image final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    std::shared_ptr<const Texture> sprite;
    Icon icon;
    Colour colour;
    float radius = 0; ///< corner radius

    float fill = 1; ///< how much of the image is shown, 0 to 1
    enum From : int { Left, Right, Bottom, Top, Clockwise };
    From fillFrom = Left;
    bool keepsShape = false; ///< fills the rectangle without stretching, and cuts off the rest
    vec2 focus{0.5f};        ///< the point that `keepsShape` never cuts off; 0, 0 is the upper left corner
    FIELDS(sprite, icon, colour, radius, fill, fillFrom, keepsShape, focus)

    void Draw(Painter& painter) const override;
    vec2 ContentSize(float width) const override;
};
