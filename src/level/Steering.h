#pragma once
#include "engine/input/Input.h"

/// Moves the ball sideways with one finger, the mouse or the arrow keys, and smooths the movement slightly.
struct Steering {
    int finger = -1; ///< id of the finger that steers, or -1
    vec2 lastPosition{0};
    float lag = 0;        ///< units the ball still has to move to catch up with the finger
    float keySeconds = 0; ///< how long an arrow key has been held; negative for the left one

    /// Returns the ball's x after this frame, at most `range` from the middle. The ball moves `steeringSpeed` units for
    /// a drag across `width`.
    float Move(std::span<const Finger> fingers, float width, float x, float range, float steeringSpeed, float seconds);

    /// Returns how many units a held arrow key moves the ball in this frame. `direction` is -1 for the left key, 1 for
    /// the right one and 0 for none.
    float HoldKey(float direction, float seconds);

    /// Forgets the finger and the arrow key, and stops the ball from catching up with them.
    void Release() { *this = {}; }

private:
    /// Returns how far the finger has moved since the last frame, as a fraction of `width`.
    float Follow(std::span<const Finger> fingers, float width);
};
