#include "world/Steering.h"

#include <algorithm>
#include <cmath>

float Steering::Move(std::span<const Touch> touches, float screenWidth, float x, float range, float PlayerSpeed) {
    auto touch = std::ranges::find(touches, finger, &Touch::finger);
    if (touch == touches.end()) {
        touch = std::ranges::find(touches, false, &Touch::ended);
        if (touch == touches.end()) {
            finger = -1;
            return x;
        }
        finger = touch->finger;
        lastPosition = touch->x;
        offx = 0;
    }

    const float angle = (touch->x - lastPosition) / screenWidth;
    if (touch->ended) finger = -1;
    if (std::abs(angle) > 1) return x;
    lastPosition = touch->x;

    offx = angle * 0.3f + offx * 0.7f;
    const bool atEnd = angle > 0 ? x > range : x < -range;
    return atEnd ? x : x + offx * PlayerSpeed;
}
