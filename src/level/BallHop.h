#pragma once
#include "engine/base/Maths.h"

struct BallPose {
    vec3 position{0}; ///< lowest point of the ball
    float angle = 0;  ///< roll about z on a spiral, in degrees
};

/// One hop of the ball, from block to block, as a function of the level clock.
struct BallHop {
    enum class Kind {
        Vertical, ///< the player steers
        Sideways, ///< the ball steers itself onto the block
        Spiral,   ///< the ball circles the axis of a spiral
        Win,      ///< the ball rises after the last block
    };

    Kind kind = Kind::Vertical;
    float start = 0;       ///< level clock at take-off, in seconds
    float flightTime = 0;  ///< seconds
    float gravity = 0;     ///< units per second squared, downwards
    bool isRiding = false; ///< the ball hovers just above a rail or a carrier instead of hopping

    float z = 0; ///< position at take-off
    float fromX = 0, toX = 0;
    float fromHeight = 0, toHeight = 0;
    float fromAngle = 0, toAngle = 0;

    /// Creates a hop from `start` to `landing` on the level clock. `noteGap` is the time since the previous note, in
    /// seconds: the ball falls harder when notes follow each other quickly.
    static BallHop Make(Kind kind, float start, float landing, float noteGap);

    float LandTime() const { return start + flightTime; }

    /// True if the ball flies to `toX` on its own.
    bool SteersItself() const { return kind == Kind::Sideways || kind == Kind::Spiral; }

    /// Returns the ball's pose at a given time. `x` is where the player has steered it.
    BallPose At(float clock, float x) const;

    /// Returns the pose of a ball that missed its block `seconds` ago: it keeps moving forwards while it falls.
    BallPose Fall(float seconds, float x) const;

private:
    float Height(float seconds) const;
};
