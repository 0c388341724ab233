#pragma once
#include "engine/input/Input.h"

/// Moves the ball sideways after one finger, a little softened.
struct Steering {
    int finger = -1;
    float lastPosition = 0;
    float coming = 0; ///< way that the finger has gone and the ball has not

    /// The ball's new x after a frame. It can be steered up to range; PlayerSpeed is the way for a drag of `width`.
    float Move(std::span<const Finger> fingers, float width, float x, float range, float PlayerSpeed, float seconds);

    /// While the finger steers nothing, its way does not count.
    void Release() { *this = {}; }

private:
    /// How far the finger has gone, as a share of the width.
    float Follow(std::span<const Finger> fingers, float width);
};
