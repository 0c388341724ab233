#pragma once
#include "world/shapes/Scenery.h"

/// What a piece of the scenery has done by itself up to now.
struct SceneryMotion {
    vec3 shift{0};
    vec3 turn{0};   ///< degrees
    float size = 1; ///< 0 hides it
    float light = 1;

    /// Each spot of a piece keeps a time of its own.
    static SceneryMotion At(MotionKind kind, size_t spot, double time);

    /// Lamps that blink in turn: how bright one of them is on this beat.
    static float Blink(size_t lamp, size_t lamps, int beat);
};
