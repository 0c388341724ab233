#pragma once
#include <cmath>

/// Lowers the camera softly and raises it again, for example after a landing on a strong note. The camera doesn't turn,
/// so the horizon stays still.
struct CameraNod {
    float depth = 0; ///< units below its usual height

    /// Starts a nod. The camera sinks by `maxDepth` units at most.
    void Start(float maxDepth) { speed += maxDepth * stiffness * 2.718f; }

    void Step(float seconds) {
        const float moved = (speed + stiffness * depth) * seconds, left = std::exp(-stiffness * seconds);
        depth = (depth + moved) * left;
        speed = (speed - stiffness * moved) * left;
    }

private:
    static constexpr float stiffness = 14; ///< the camera is lowest 1 / `stiffness` seconds after the start
    float speed = 0;                       ///< units per second, downwards
};
