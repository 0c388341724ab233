#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Style.h"

/// Shows progress as a bar, or as a ring that starts at the top.
///
///     { "name": "bar", "is": "Progress", "width": 840, "height": 20, "bottom": 204 }
///     { "name": "ring", "is": "Progress", "ring": 22, "width": 392, "height": 392 }
///
///     Tween::To(*bar, bar->value, 1.0f, 0.3f);
class Progress final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float value = 0; ///< 0 to 1
    float ring = 0;  ///< thickness of the ring; 0 draws a bar
    Fill fill{"progress"};
    Colour track = Style::Colour("off"); ///< colour of the empty part
    Halo glow;
    FIELDS(value, ring, fill, track, glow)

    void Draw(Painter& painter) const override;
    vec2 ContentSize(float) const override { return ring > 0 ? vec2(Rect::unset) : vec2(Rect::unset, 16); }
};

/// Lets the player choose a value by dragging.
///
///     { "name": "offset", "is": "Slider", "low": -200, "high": 200, "step": 5, "left": 32, "right": 32 }
class Slider final : public Control {
public:
    static constexpr bool allowsEmptyRefs = true;

    float value = 0; ///< change it with `Set` to call `onChanged`
    float low = 0, high = 1;
    float step = 0;     ///< difference between neighbouring values; 0 allows any value
    bool usable = true; ///< false: only shows the value
    FIELDS(value, low, high, step, usable)

    Callback<float> onChanged; ///< called for changes by the player and by `Set`

    void Set(float value); ///< rounds the value to a step, and keeps it between `low` and `high`
    float fraction() const { return high > low ? glm::clamp((value - low) / (high - low), 0.0f, 1.0f) : 0; }

    void Draw(Painter& painter) const override;
    vec2 ContentSize(float) const override { return {Rect::unset, 96}; }
    bool Takes(Pointer::Kind kind) const override;
    void Take(const Pointer& pointer) override;
};
