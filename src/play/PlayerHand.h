#pragma once
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "level/LevelSettings.h"

#include <SDL_keycode.h>
#include <cmath>

/// Steers a run with a finger, the mouse or the arrow keys. Call it once a frame.
template <class Run>
void SteerByHand(Run& run) {
    constexpr float usualSpeed = 35, keyUnitsPerSecond = 25;
    // The square root keeps every block within reach at the slowest setting.
    const float push = keyUnitsPerSecond * std::sqrt(LevelSettings::steeringSpeed / usualSpeed);
    run.Push(push * Time::realDelta * float(Input::Held(SDLK_RIGHT) - Input::Held(SDLK_LEFT)));
    run.Steer(Input::Pointing(), LevelSettings::playfieldWidth * Canvas::PixelsPerUnit(), LevelSettings::steeringSpeed,
              Time::realDelta);
}
