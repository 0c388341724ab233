#pragma once
#include "world/SongLight.h"
#include "world/shapes/Scenery.h"

/// What a piece of the scenery has done by itself up to now.
struct SceneryMotion {
    vec3 shift{0};
    vec3 turn{0};   ///< degrees
    float size = 1; ///< 0 hides it
    float light = 1;
    float wings = 1; ///< its height, turned over below 0

    /// Each spot of a piece keeps a time of its own.
    static SceneryMotion At(MotionKind kind, size_t spot, double time);

    /// Things that show how loud the song's tones are.
    static SceneryMotion Sing(size_t spot, const SongLight::Moment& heard);

    /// What happens as the ball comes near. The place counts from the camera.
    static SceneryMotion Meet(MotionKind kind, size_t spot, vec3 fromCamera, double time);

    /// Lamps that blink in turn: how bright one of them is on this beat.
    static float Blink(size_t lamp, size_t lamps, int beat);
};
