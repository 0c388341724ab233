#pragma once
#include "world/SongLight.h"
#include "world/shapes/Scenery.h"

/// The pose of a moving piece of the scenery, relative to its spot.
struct SceneryMotion {
    vec3 shift{0};
    vec3 turn{0};   ///< degrees
    float size = 1; ///< 0 hides it
    float light = 1;
    float wings = 1; ///< scales the height of a bird, so that its wings flap; below 0 they point down

    /// Returns the motion of one copy of a piece. `spot` is its index in `Piece::spots`.
    static SceneryMotion At(MotionKind kind, size_t spot, double time);

    /// Returns the motion of pieces that show how loud each octave of the song is: the louder, the more of them appear.
    static SceneryMotion ShowTones(size_t spot, const SongLight::Moment& heard);

    /// Returns the motion of pieces that react when the ball comes near. Other pieces move as in `At`. `fromCamera` is
    /// the place of the piece relative to the camera.
    static SceneryMotion NearBall(MotionKind kind, size_t spot, vec3 fromCamera, double time);

    /// Returns the brightness of one of several lamps that blink in turn, on the beat.
    static float Blink(size_t lamp, size_t lamps, int beat);
};
