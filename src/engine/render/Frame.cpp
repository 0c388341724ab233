#include "engine/render/Frame.h"

#include "engine/base/Global.h"

#include <glm/gtc/matrix_transform.hpp>

Surroundings& Surroundings::Now() {
    static Global<Surroundings> now;
    return *now;
}

void Frame::Perspective(float verticalDegrees, float aspect, float near, float far) {
    lens = glm::perspectiveLH_NO(glm::radians(verticalDegrees), aspect, near, far);
}

void Frame::Flat(vec2 size) {
    constexpr float depth = 5000; // units in front of the interface and behind it, for 3D models
    lens = glm::orthoLH_NO(-size.x / 2, size.x / 2, -size.y / 2, size.y / 2, -depth, depth);
}
