/*
 * Turns each shake message into a short swing of the object, worked out late in the frame from the
 * time that remains.
 */
#include "world/CameraShake.h"

#include "core/GameState.h"
#include "core/Messages.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"

REGISTER(CameraShake)

void CameraShake::OnCreate() {
    Messages::Shake.Add(*this, [this](int kind) { Shake(kind); });
}

void CameraShake::Shake(int kind) {
    const bool isLight = kind == 1 && gameState != GameState::Home;
    remainingSeconds = isLight ? lightTime : shakeTimeValue;
    amount = isLight ? lightAmount : shakeAmount;
    swing = isLight ? lightFactor : decreaseFactor;
}

void CameraShake::OnLateFrame() {
    if (remainingSeconds <= 0 && offset == vec3(0)) return;
    const vec3 directions[] = {Random::InSphere(), {0, 1, 0}, {-1, 0, 0}, {0, 0, 1}};
    remainingSeconds = std::max(0.0f, remainingSeconds - Time::delta);
    // The sine follows the remaining time, so the offset is 0 when that runs out. By default it
    // covers 15 * 0.2 = 3 radians, about one swing out and back.
    SetOffset(directions[ShakeType] * (amount * std::sin(swing * remainingSeconds)));
}

/// Adds only the change since the last frame, because other components may move the object too.
void CameraShake::SetOffset(vec3 next) {
    object().position += next - offset;
    offset = next;
}
