#include "world/SceneryMotion.h"

#include "engine/base/Ease.h"

#include <cmath>

namespace {

/// Returns a value that swings between -1 and 1.
float Wave(double time, double period, double phase = 0) {
    return float(std::sin(2 * glm::pi<double>() * (time / period + phase)));
}

/// Returns a value that rises from 0 to 1 in each period.
float Cycle(double time, double period, double phase = 0) {
    const double cycles = time / period + phase;
    return float(cycles - std::floor(cycles));
}

/// Makes a paper lantern rise. It grows at first and shrinks at the end, so that nobody notices when it starts again.
SceneryMotion Rise(double time, double phase) {
    constexpr float speed = 0.6f, seconds = 48;
    const float progress = Cycle(time, seconds, phase + 0.5), toEnd = std::min(progress, 1 - progress);
    return {.shift = {0.5f * Wave(time, 7, phase), speed * seconds * (progress - 0.5f), 0},
            .turn = {0, 0, 3 * Wave(time, 5, phase)},
            .size = glm::smoothstep(0.0f, 0.08f, toEnd)};
}

/// Makes a star shoot across the sky. It is hidden most of the time.
SceneryMotion Shoot(double time, size_t spot) {
    constexpr float seconds = 0.9f;
    const double period = 17 + 9 * double(spot % 2);
    const float progress = Cycle(time, period, 0.4 * double(spot)) * float(period) / seconds;
    if (progress >= 1) return {.size = 0};
    return {.shift = vec3(60, -25, 0) * (progress - 0.5f), .light = std::sin(glm::pi<float>() * progress) * 1.6f};
}

/// Makes the lantern dragon fly in circles. `behind` is 0 for its head and counts up along its body.
SceneryMotion Circle(double time, size_t behind) {
    constexpr float radius = 11, climb = 3;
    const float angle = 2 * glm::pi<float>() * Cycle(time, 12) - 0.17f * float(behind);
    return {.shift = {radius * std::cos(angle), climb * std::sin(2 * angle), radius * std::sin(angle)},
            .turn = {-25 * std::cos(2 * angle), -glm::degrees(angle), 0}};
}

/// Makes a house hop out of the way. `side` is -1 on the left of the road.
SceneryMotion GiveWay(float distance, float side) {
    constexpr float startsAt = 66, endsAt = 56, width = 2.9f, height = 1.3f;
    const float progress = glm::clamp((startsAt - distance) / (startsAt - endsAt), 0.0f, 1.0f);
    return {.shift = {-side * width * (1 - Ease::At(Ease::OutBack, progress)),
                      height * std::sin(glm::pi<float>() * progress), 0}};
}

/// Returns the progress of a leap, 0 to 1 while it lasts.
float LeapProgress(float distance) { return (250 - distance) / 64; }

constexpr float surfaceProgress = 0.12f; ///< progress of a leap when the whale leaves the water

SceneryMotion Leap(float distance, float side) {
    constexpr float depth = 7, height = 17;
    const float progress = LeapProgress(distance);
    if (progress <= 0 || progress >= 1) return {.size = 0};
    const float reach = leapReach / (1 - 2 * surfaceProgress);
    const vec2 speed(2 * reach, 4 * height * (1 - 2 * progress));
    return {.shift = {side * reach * (1 - 2 * progress), 4 * height * progress * (1 - progress) - depth, 0},
            .turn = {0, 0, -side * glm::degrees(std::atan2(speed.y, speed.x))}};
}

SceneryMotion Splash(float distance, bool isEnd) {
    const float progress = (LeapProgress(distance) - (isEnd ? 1 - surfaceProgress : surfaceProgress)) / 0.45f;
    if (progress <= 0 || progress >= 1) return {.size = 0};
    return {.size = 0.4f + 1.5f * Ease::At(Ease::OutQuad, progress), .light = 1 - progress};
}

} // namespace

SceneryMotion SceneryMotion::At(MotionKind kind, size_t spot, double time) {
    const double phase = 0.381966 * double(spot); // neighbours shouldn't move in step
    switch (kind) {
    case MotionKind::Rock: return {.turn = {1.2f * Wave(time, 6.1, phase), 0, 2 * Wave(time, 4.7, phase)}};
    case MotionKind::Sweep: return {.turn = {0, 360 * Cycle(time, 8), 0}};
    case MotionKind::Turn: return {.turn = {0, 360 * Cycle(time, 30, phase), 0}};
    case MotionKind::Rise: return Rise(time, phase);
    case MotionKind::Drift:
        return {.shift = vec3(Wave(time, 13, phase), 0.6f * Wave(time, 9, 2 * phase), Wave(time, 17, 3 * phase)),
                .light = 0.5f + 0.5f * Wave(time, 3, phase)};
    case MotionKind::Wander: return {.shift = {24 * Wave(time, 75, phase), 0, 0}};
    case MotionKind::Travel: return {.shift = {8 * Wave(time, 20, phase), 0, 0}};
    case MotionKind::Shoot: return Shoot(time, spot);
    case MotionKind::Lead: return Circle(time, 0);
    case MotionKind::Follow: return Circle(time, 1 + spot % followers);
    default: break;
    }
    return {};
}

SceneryMotion SceneryMotion::ShowTones(size_t spot, const SongLight::Moment& heard) {
    const float level = heard.tones[spot / spotsPerTone % SongLight::octaves],
                own = float(spot % spotsPerTone) / spotsPerTone;
    return {.size = level > own + 0.1f ? 1.0f : 0.0f};
}

SceneryMotion SceneryMotion::NearBall(MotionKind kind, size_t spot, vec3 fromCamera, double time) {
    const float distance = fromCamera.z, side = glm::sign(fromCamera.x);
    switch (kind) {
    case MotionKind::GiveWay: return GiveWay(distance, side);
    case MotionKind::Leap: return Leap(distance, side);
    case MotionKind::Splash: return Splash(distance, spot % 2);
    case MotionKind::Fly:
        return {.shift = {0, Wave(time, 4.3, 0.17 * double(spot)), 5 - 0.3f * distance},
                .wings = 0.2f + Wave(time, 0.95, 0.13 * double(spot))};
    case MotionKind::Approach: return {.shift = {0, 0, (approachSpeed - 1) * distance}};
    default: return At(kind, spot, time);
    }
}

float SceneryMotion::Blink(size_t lamp, size_t lamps, int beat) {
    return lamps > 0 && lamp == size_t(std::max(beat, 0)) % lamps ? 1.5f : 0.8f;
}
