#pragma once
#include "engine/ui/Control.h"

#include <array>

/// Thin bars that stand on its lower edge and follow the music that is heard: low tones in the middle, high ones
/// outside. They sink to dots when it rests, and swell with the accents of a level.
///
///     { "is": "MusicWaver", "bottom": "tabs", "height": 40 }
class MusicWaver final : public Control {
public:
    static constexpr int bars = 12; ///< to each side

    float rate = 6; ///< height for the strength of a tone
    FIELDS(rate)

    void Draw(Painter& painter) const override;

private:
    void OnCreate() override;
    void OnFrame() override;
    void Pulse();

    /// Glides to what it is told, in a third of a second.
    struct Bar {
        float fill = 0, step = 0;
        int framesLeft = 0;

        void Glide(float target);
        void Move();
    };
    std::array<Bar, bars> filled;
    float swelling = 1; ///< times their height
    int frame = 0;
};
