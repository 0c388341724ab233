#pragma once
#include "engine/input/Input.h"

/// Moves the ball sideways after one finger, a little softened.
struct Steering {
    int finger = -1;
    float lastPosition = 0;
    float offx = 0;

    /// The ball's new x after a step of 1/60 s. It can be steered up to range; PlayerSpeed is the way for a drag across
    /// the whole screen.
    float Move(std::span<const Finger> fingers, float screenWidth, float x, float range, float PlayerSpeed);

    /// While the finger steers nothing, its way does not count.
    void Release() { finger = -1; }
};
