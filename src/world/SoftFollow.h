#pragma once
#include <cmath>

/// Follows a target smoothly, even when the target stops or jumps. It learns the target's speed, so that it doesn't lag
/// behind.
struct SoftFollow {
    float place = 0;
    float step = 0; ///< units per frame

    /// Call this once a frame.
    void To(float next) {
        constexpr float jump = 1.5f, farJump = 40;
        if (std::abs(next - aim) > farJump) *this = {.place = next, .aim = next};
        if (std::abs(next - aim) > jump) gap += aim - next; // hides the jump at first, then catches up gradually
        aim = next;
        gap *= 0.93f;

        constexpr float keeps = 0.875f; ///< fraction of the distance that is left after a frame
        place += step;
        const float ahead = aim + gap - place;
        place += (1 - keeps * keeps) * ahead;
        step += (1 - keeps) * (1 - keeps) * ahead;
    }

    float aim = 0;
    float gap = 0; ///< part of the last jumps that is still hidden
};
