#pragma once
#include <cmath>

/// Follows a target smoothly, even when the target stops or jumps. It learns the target's speed, so that it doesn't lag
/// behind.
struct SoftFollow {
    float place = 0;
    float speed = 0; ///< units per second

    /// Call this once a frame. `seconds` is the length of the frame.
    void Follow(float next, float seconds) {
        if (seconds <= 0) return;
        constexpr float jump = 1.5f, farJump = 40;
        if (std::abs(next - target) > farJump) *this = {.place = next, .target = next};
        if (std::abs(next - target) > jump) hiddenJump += target - next; // spreads the jump over many frames
        target = next;
        hiddenJump *= std::pow(0.93f, 60 * seconds);

        const float left = std::pow(0.875f, 60 * seconds); // its square is the fraction of the distance left
        place += speed * seconds;
        const float distance = target + hiddenJump - place;
        place += (1 - left * left) * distance;
        speed += (1 - left) * (1 - left) * distance / seconds;
    }

    float target = 0;
    float hiddenJump = 0; ///< the part of recent jumps that `place` hasn't followed yet
};
