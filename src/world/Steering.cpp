/*
 * Follows one finger id from call to call until that finger lifts or is missing, then takes the
 * first one that is down. A newly followed finger starts from its own position, so the ball does
 * not jump.
 */
#include "world/Steering.h"

#include <algorithm>
#include <cmath>

float Steering::Move(std::span<const Finger> fingers, float screenWidth, float x, float range, float PlayerSpeed) {
    const auto isDown = [](const Finger& other) { return other.phase < Finger::Ended; };
    auto followed = std::ranges::find(fingers, finger, &Finger::id);
    if (followed == fingers.end()) {
        followed = std::ranges::find_if(fingers, isDown);
        finger = -1;
        if (followed == fingers.end()) return x;
        finger = followed->id;
        lastPosition = followed->position.x;
        offx = 0;
    }

    const float angle = (followed->position.x - lastPosition) / screenWidth;
    if (!isDown(*followed)) finger = -1;
    if (std::abs(angle) > 1) return x;
    lastPosition = followed->position.x;

    // A steady drag of 0.1 per step gives 0.03, then 0.051, and nears 0.1.
    offx = angle * 0.3f + offx * 0.7f;
    // Only the way outwards is blocked, so a ball at the end can still come back.
    const bool atEnd = angle > 0 ? x > range : x < -range;
    return atEnd ? x : x + offx * PlayerSpeed;
}
