#pragma once
#include "engine/base/Maths.h"

/// Where the ball is: its lowest point, and its turn about z while it runs round a spiral.
struct BallPose {
    vec3 position{0};
    float angle = 0;
};

/// The ball's way from one block to the next, as a function of the level clock.
struct BallHop {
    enum class Kind {
        Vertical, ///< the player steers
        Sideways, ///< the ball finds the block by itself
        Screw,    ///< round a spiral's axis
        Win,      ///< away, after the last block
    };

    Kind kind = Kind::Vertical;
    float start = 0; ///< level clock at take-off
    float flightTime = 0;
    float gravity = 0;   ///< downwards
    bool riding = false; ///< held just above a rail or a block that carries the ball

    float z = 0; ///< where it takes off
    float fromX = 0, toX = 0;
    float fromHeight = 0, toHeight = 0;
    float fromAngle = 0, toAngle = 0;

    /// A hop between two times. Notes that follow each other quickly (jumpTimes) pull the ball down harder.
    static BallHop JumpTo(Kind kind, float start, float landing, float jumpTimes);

    float LandTime() const { return start + flightTime; }

    /// The ball flies to toX by itself; otherwise the player steers.
    bool FindsBlock() const { return kind == Kind::Sideways || kind == Kind::Screw; }

    /// The ball at a time; x is where the player has steered it.
    BallPose At(float clock, float x) const;

    /// The ball that missed its block, some seconds after that: it flies on and sinks.
    BallPose Fall(float seconds, float x) const;

private:
    float Height(float seconds) const;
};
