#pragma once
#include <cmath>

/// Sinks after a strong landing and comes back, both softly. The camera only moves by it and never turns, so that the
/// horizon stands still.
struct CameraNod {
    float depth = 0;

    /// So deep it comes, a moment later.
    void Strike(float deepest) { speed += deepest * haste * 2.718f; }

    void Step(float seconds) {
        const float way = (speed + haste * depth) * seconds, left = std::exp(-haste * seconds);
        depth = (depth + way) * left;
        speed = (speed - haste * way) * left;
    }

private:
    static constexpr float haste = 14; ///< it is deepest after a fourteenth of a second
    float speed = 0;
};
