#pragma once
#include <span>

/// One finger on the screen in this step.
struct Touch {
    int finger = 0;
    float x = 0; ///< pixels
    bool ended = false;
};

/// Moves the ball sideways after one finger, a little softened.
struct Steering {
    int finger = -1;
    float lastPosition = 0;
    float offx = 0;

    /// The ball's new x after a step of 1/60 s. It can be steered up to range; PlayerSpeed is the way for a drag across
    /// the whole screen.
    float Move(std::span<const Touch> touches, float screenWidth, float x, float range, float PlayerSpeed);

    /// While the finger steers nothing, its way does not count.
    void Release() { finger = -1; }
};
