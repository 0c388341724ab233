/*
 * Moves the ball along an arc, there and back, and draws the arc as dots. OnFrame derives place
 * and direction from the game clock, and Draw reads both to light the trail.
 */
#include "home/HoppingBall.h"

#include "data/PlayerAccount.h"
#include "data/WeaponTable.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"

REGISTER(HoppingBall)

namespace {

constexpr float hopSeconds = 0.6f, hopWidth = 500, hopHeight = 300, restHeight = -62;
constexpr int dots = 18;

vec2 PlaceAt(float progress) {
    // A parabola: progress 0 gives (-250, -62), 0.5 gives the top at (0, 238), and 1 gives (250,
    // -62).
    return {hopWidth * (progress - 0.5f), restHeight + hopHeight * 4 * progress * (1 - progress)};
}

} // namespace

void HoppingBall::OnCreate() {
    if (auto* weapon = WeaponTable::Instance().Find(PlayerAccount::ballInUse)) ball->ball = weapon->Model();
}

void HoppingBall::OnFrame() {
    const double hops = Time::game / hopSeconds;
    // Odd hops run backwards. At 0.75 seconds `hops` is 1.25, so the progress of 0.25 becomes
    // 0.75.
    isReturning = int64_t(hops) % 2 == 1;
    progress = float(hops - std::floor(hops));
    if (isReturning) progress = 1 - progress;
    const vec2 place = PlaceAt(progress);
    ball->object().position = light->position = vec3(place, 0);
    ball->object().SetEuler({0, 0, -place.x});
}

/// Draws the ball's path as dots, which light up where the ball has just been.
void HoppingBall::Draw(Painter& painter) const {
    for (int i = 1; i < dots; ++i) {
        // Negative for dots still ahead of the ball. On the way right at progress 0.75, the dot at
        // 0.5 is 0.25 behind, which gives brightness 0.5, size 6 and opacity 0.55.
        const float at = float(i) / dots, behind = isReturning ? at - progress : progress - at;
        const float brightness = behind > 0 ? std::max(1 - behind * 2, 0.0f) : 0, size = 4 + 4 * brightness;
        const Colour tone{0.74f, 0.95f, 1, 0.25f + 0.6f * brightness};
        painter.Box(PlaceAt(at) - size, PlaceAt(at) + size, {.radius = size, .top = tone, .bottom = tone});
    }
}
