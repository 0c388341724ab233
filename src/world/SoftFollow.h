#pragma once
#include <cmath>

/// Goes after something without a jerk, also where that stops or jumps. It learns how fast that moves, so that it does
/// not fall back behind it.
struct SoftFollow {
    float place = 0;
    float step = 0; ///< its way in a frame

    /// Once in a frame.
    void To(float next) {
        constexpr float jump = 1.5f, farJump = 40;
        if (std::abs(next - aim) > farJump) *this = {.place = next, .aim = next};
        if (std::abs(next - aim) > jump) gap += aim - next; // hides the jump at first, then makes up for it softly
        aim = next;
        gap *= 0.93f;

        constexpr float keeps = 0.875f; ///< share of the distance that is left after a frame
        place += step;
        const float ahead = aim + gap - place;
        place += (1 - keeps * keeps) * ahead;
        step += (1 - keeps) * (1 - keeps) * ahead;
    }

    float aim = 0;
    float gap = 0; ///< what is left of the last jumps
};
