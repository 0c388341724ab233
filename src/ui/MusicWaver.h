#pragma once
#include "core/Values.h"
#include "engine/ui/Control.h"

#include <array>

/// Thin bars that follow the music, with low tones in the middle and high ones outside. They shrink to dots in silence.
/// In levels, where only developers see them, they also swell with the accents.
///
///     { "is": "MusicWaver", "bottom": "tabs", "height": 40 }
class MusicWaver final : public Control {
public:
    static constexpr int barsPerSide = 12;
    static inline Value<int> extraFrames{0}; ///< makes all bars slower; for developers

    float rate = 6; ///< how strongly the bars react
    FIELDS(rate)

    void Draw(Painter& painter) const override;

private:
    void OnCreate() override;
    void OnFrame() override;
    void Pulse();

    /// A bar that glides to each new height.
    struct Bar {
        float fill = 0, step = 0; ///< height from 0 to 1, and how much it changes per frame
        int framesLeft = 0;

        void Glide(float target);
        void Move();
    };
    std::array<Bar, barsPerSide> bars;
    float swelling = 1; ///< multiplies the bars' height
    int frame = 0;
};
