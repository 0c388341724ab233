#pragma once
#include "engine/base/Global.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "level/LevelSettings.h"

#include <SDL_keycode.h>
#include <algorithm>
#include <cmath>

/// Returns how fast a held arrow key moves the ball, in units per second, `heldSeconds` after it was pressed. Starts
/// slowly, so that a short press moves the ball less than half the width of the best zone.
inline float SpeedOfHeldKey(float heldSeconds) {
    constexpr float fullSpeed = 34, secondsToFullSpeed = 0.1f;
    return fullSpeed * std::pow(std::min(heldSeconds / secondsToFullSpeed, 1.0f), 3.0f);
}

/// How long the arrow key has been held, in seconds. Negative for the left key.
inline Global<float> arrowHeld;

/// Steers a run with a finger, the mouse or the arrow keys. Call it once a frame.
template <class Run>
void SteerByHand(Run& run) {
    constexpr float usualSpeed = 35;
    const auto direction = float(Input::Held(SDLK_RIGHT) - Input::Held(SDLK_LEFT));
    const bool isSameKey = *arrowHeld * direction > 0;
    *arrowHeld = (isSameKey ? *arrowHeld : 0) + direction * Time::realDelta;
    // The square root keeps every block within reach at the slowest setting.
    const float push = SpeedOfHeldKey(std::abs(*arrowHeld)) * std::sqrt(LevelSettings::steeringSpeed / usualSpeed);
    run.Push(push * direction * Time::realDelta);
    run.Steer(Input::Pointing(), LevelSettings::playfieldWidth * Canvas::PixelsPerUnit(), LevelSettings::steeringSpeed,
              Time::realDelta);
}
