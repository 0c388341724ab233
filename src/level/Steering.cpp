#include "level/Steering.h"

#include <algorithm>
#include <cmath>
#include <utility>

/// True while the mouse moves up steeply. The player is then reaching for the pause button, and doesn't steer.
static bool IsReachingUp(const Finger& finger, vec2 moved) {
    constexpr int mouse = 0;
    return finger.id == mouse && moved.y > 2 * std::abs(moved.x);
}

/// Returns how many units an arrow key moves the ball while it is held this long. The ball starts slowly, so that a
/// short press moves it less than half the width of the best zone.
static float KeyDistance(float heldSeconds) {
    constexpr float unitsPerSecond = 34, secondsToFullSpeed = 0.09f;
    const float startSeconds = std::min(heldSeconds, secondsToFullSpeed);
    return unitsPerSecond *
           (startSeconds * std::pow(startSeconds / secondsToFullSpeed, 3.0f) / 4 + heldSeconds - startSeconds);
}

/// A second finger is ignored until the first one is lifted.
float Steering::Follow(std::span<const Finger> fingers, float width) {
    const auto isDown = [](const Finger& other) { return other.phase < Finger::Ended; };
    auto followed = std::ranges::find(fingers, finger, &Finger::id);
    if (followed == fingers.end()) {
        followed = std::ranges::find_if(fingers, isDown);
        finger = -1;
        if (followed == fingers.end()) return 0;
        finger = followed->id;
        lastPosition = followed->position;
    }
    if (!isDown(*followed)) finger = -1;
    const vec2 moved = followed->position - std::exchange(lastPosition, followed->position);
    const bool isJump = std::abs(moved.x) > width; // only the mouse in a wide window can move this far in a frame
    return isJump || IsReachingUp(*followed, moved) ? 0 : moved.x / width;
}

float Steering::Move(std::span<const Finger> fingers, float width, float x, float range, float steeringSpeed,
                     float seconds) {
    lag += Follow(fingers, width) * steeringSpeed;
    const float now = lag * (1 - std::pow(0.7f, 60 * seconds)); // closes 30% of the distance in 1/60 s
    const float end = std::max(range, std::abs(x));
    lag = std::abs(x + now) > end ? 0 : lag - now; // no lag at the edge, so that the ball turns back at once
    return std::clamp(x + now, -end, end);
}

float Steering::HoldKey(float direction, float seconds) {
    const float before = keySeconds * direction > 0 ? std::abs(keySeconds) : 0;
    keySeconds = direction * (before + seconds);
    return direction * (KeyDistance(before + seconds) - KeyDistance(before));
}
