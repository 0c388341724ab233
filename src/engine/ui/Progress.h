#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Style.h"

/// How far something is: a bar, or a ring that begins at the top.
///
///     { "name": "bar", "is": "Progress", "width": 840, "height": 20, "bottom": 204 }
///     { "name": "ring", "is": "Progress", "ring": 22, "width": 392, "height": 392 }
///
///     Tween::To(*bar, bar->value, 1.0f, 0.3f);
class Progress final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float value = 0; ///< from 0 to 1
    float ring = 0;  ///< how thick the ring is; 0: a bar
    Fill fill{"progress"};
    Colour track = Style::Colour("off");
    Halo glow;
    FIELDS(value, ring, fill, track, glow)

    void Draw(Painter& painter) const override;
    vec2 Wanted(float) const override { return ring > 0 ? vec2(Rect::unset) : vec2(Rect::unset, 16); }
};

/// A value that a finger sets.
///
///     { "name": "offset", "is": "Slider", "low": -200, "high": 200, "step": 5, "left": 32, "right": 32 }
class Slider final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float value = 0; ///< writing it tells nobody; `Set` does
    float low = 0, high = 1;
    float step = 0;     ///< between the values that it can have; 0: any
    bool usable = true; ///< off: it only shows
    FIELDS(value, low, high, step, usable)

    Callback<float> onChanged; ///< also from code, when it differs

    void Set(float value); ///< kept between low and high
    float share() const { return high > low ? glm::clamp((value - low) / (high - low), 0.0f, 1.0f) : 0; }

    void Draw(Painter& painter) const override;
    vec2 Wanted(float) const override { return {Rect::unset, 96}; }
    bool Takes(Pointer::Kind kind) const override;
    void Take(const Pointer& pointer) override;
};
