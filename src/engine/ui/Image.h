#pragma once
#include "engine/render/Texture.h"
#include "engine/ui/Control.h"
#include "engine/ui/Icon.h"

/// A picture, or an icon in one colour.
///
///     { "is": "Image", "icon": "gem", "colour": "lilac", "width": 46 }
///     { "is": "Image", "sprite": "covers/lamps", "radius": "inner", "width": 168, "height": 168 }
///
/// Its picture may come later, from a download for example: until then nothing is drawn.
class Image final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    std::shared_ptr<const Texture> sprite;
    Icon icon;
    Colour colour;
    float radius = 0; ///< of its corners

    float fill = 1; ///< the share of it that is shown
    enum From : int { Left, Right, Bottom, Top, Clockwise };
    From fillFrom = Left;
    bool keepsShape =
        false;        ///< fills its rectangle without being stretched; what is too long stands over and is cut off
    vec2 focus{0.5f}; ///< which part of it stays then
    FIELDS(sprite, icon, colour, radius, fill, fillFrom, keepsShape, focus)

    void Draw(Painter& painter) const override;
    vec2 Wanted(float width) const override;
};
