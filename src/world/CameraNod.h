#pragma once
#include <cmath>

/// Lets the camera sink softly after a strong landing and come back up. The camera doesn't turn, so the horizon stays
/// still.
struct CameraNod {
    float depth = 0;

    /// Starts a nod. The camera sinks by `deepest` units at most.
    void Strike(float deepest) { speed += deepest * haste * 2.718f; }

    void Step(float seconds) {
        const float way = (speed + haste * depth) * seconds, left = std::exp(-haste * seconds);
        depth = (depth + way) * left;
        speed = (speed - haste * way) * left;
    }

private:
    static constexpr float haste = 14; ///< the camera is at its lowest after 1/14 of a second
    float speed = 0;
};
