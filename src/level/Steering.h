#pragma once
#include "engine/input/Input.h"

/// Moves the ball sideways with one finger or the mouse, and smooths the movement slightly.
struct Steering {
    int finger = -1;
    vec2 lastPosition{0};
    float lag = 0; ///< units the ball still has to move to catch up with the finger

    /// Returns the ball's x after this frame, at most `range` from the middle. The ball moves `steeringSpeed` units for
    /// a drag across `width`.
    float Move(std::span<const Finger> fingers, float width, float x, float range, float steeringSpeed, float seconds);

    /// Forgets the finger, and stops the ball from catching up with it.
    void Release() { *this = {}; }

private:
    /// Returns how far the finger has moved since the last frame, as a fraction of `width`.
    float Follow(std::span<const Finger> fingers, float width);
};
