/*
 * Computes a hop in closed form from the level clock: Make fixes the flight time and gravity, the
 * caller fills in the end points, and At turns a time into a pose through Height. Fall continues
 * from the pose at landing. Nothing adds up from frame to frame, so the same clock and x give the
 * same pose.
 */
#include "level/BallHop.h"

#include "level/LevelSettings.h"
#include "level/Road.h"

namespace {

constexpr float quickGravity = 100;

} // namespace

BallHop BallHop::Make(Kind kind, float start, float landing, float noteGap) {
    BallHop hop{.kind = kind, .start = start, .flightTime = std::max(0.0f, landing - start)};
    using namespace LevelSettings;
    const float base = noteGap <= 0.17f ? quickGravity : ballGravity.Get();
    const float square = hop.flightTime * hop.flightTime;
    if (kind == Kind::Win) {
        hop.flightTime = 1;
        hop.gravity = quickGravity / (1 + hopSoftness);
    } else if (kind == Kind::Spiral) {
        hop.gravity = 5 * base / (square + 0.3f);
    } else {
        // Between equal heights the peak is gravity * square / 8, so long hops near base / 8,
        // which is 12.5 for a base of 100. A positive hopSoftness keeps short hops lower.
        hop.gravity = base / (square + hopSoftness);
    }
    return hop;
}

float BallHop::Height(float seconds) const {
    // After the last block the ball rises for a moment and then holds its height.
    const float time = std::min(seconds, kind == Kind::Win ? 0.1f : flightTime);
    // A hop without duration counts as finished, which also avoids dividing by zero.
    const float share = flightTime > 0 ? time / flightTime : 1;
    return glm::mix(fromHeight, toHeight, share) + (isRiding ? 0 : gravity * time * (flightTime - time) / 2);
}

BallPose BallHop::At(float clock, float x) const {
    const float seconds = std::max(0.0f, clock - start);
    const float share = flightTime > 0 ? std::min(1.0f, seconds / flightTime) : 1;
    const float height = Height(seconds);
    const float forward = z + Road::unitsPerSecond * seconds * (kind == Kind::Win ? 2 : 1);
    if (SteersItself()) x = glm::mix(fromX, toX, share);
    if (kind != Kind::Spiral) return {{x, height, forward}};

    const float angle = glm::mix(fromAngle, toAngle, share);
    const float turn = glm::radians(angle);
    // Distance from the spiral's axis down to the ball. At 0 degrees the turn below gives back x
    // and height; at 90 degrees it gives below and spiralRadius + x.
    const float below = Road::spiralRadius - height;
    return {{x * std::cos(turn) + below * std::sin(turn),
             Road::spiralRadius + x * std::sin(turn) - below * std::cos(turn), forward},
            angle};
}

BallPose BallHop::Fall(float seconds, float x) const {
    auto pose = At(LandTime(), x);
    // Carries the parabola of Height on past flightTime: at flightTime + seconds its term is
    // exactly this drop, and it is 0 at the landing, so the height doesn't jump.
    pose.position.y -= gravity * seconds * (flightTime + seconds) / 2;
    pose.position.z += Road::unitsPerSecond * seconds;
    return pose;
}
