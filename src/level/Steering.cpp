#include "level/Steering.h"

#include <algorithm>
#include <cmath>

/// A second finger is ignored until the first one is lifted.
float Steering::Follow(std::span<const Finger> fingers, float width) {
    const auto isDown = [](const Finger& other) { return other.phase < Finger::Ended; };
    auto followed = std::ranges::find(fingers, finger, &Finger::id);
    if (followed == fingers.end()) {
        followed = std::ranges::find_if(fingers, isDown);
        finger = -1;
        if (followed == fingers.end()) return 0;
        finger = followed->id;
        lastPosition = followed->position.x;
    }
    if (!isDown(*followed)) finger = -1;
    const float angle = (followed->position.x - lastPosition) / width;
    if (std::abs(angle) > 1) return 0;
    lastPosition = followed->position.x;
    return angle;
}

float Steering::Move(std::span<const Finger> fingers, float width, float x, float range, float steeringSpeed,
                     float seconds) {
    lag += Follow(fingers, width) * steeringSpeed;
    const float now = lag * (1 - std::pow(0.7f, 60 * seconds)); // closes 30% of the distance in 1/60 s
    const float end = std::max(range, std::abs(x));
    lag =
        std::abs(x + now) > end ? 0 : lag - now; // at the edge, so that the ball turns back as soon as the finger does
    return std::clamp(x + now, -end, end);
}
