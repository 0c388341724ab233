#pragma once
#include <cmath>

/// Follows a target smoothly, even when the target stops or jumps. It learns the target's speed, so that it doesn't lag
/// behind.
struct SoftFollow {
    float place = 0;
    float speed = 0; ///< units per frame

    /// Call this once a frame.
    void Follow(float next) {
        constexpr float jump = 1.5f, farJump = 40;
        if (std::abs(next - target) > farJump) *this = {.place = next, .target = next};
        if (std::abs(next - target) > jump) hiddenJump += target - next; // spreads the jump over many frames
        target = next;
        hiddenJump *= 0.93f;

        constexpr float leftPerFrame = 0.875f; ///< its square is the fraction of the distance left after a frame
        place += speed;
        const float distance = target + hiddenJump - place;
        place += (1 - leftPerFrame * leftPerFrame) * distance;
        speed += (1 - leftPerFrame) * (1 - leftPerFrame) * distance;
    }

    float target = 0;
    float hiddenJump = 0; ///< the part of recent jumps that `place` hasn't followed yet
};
