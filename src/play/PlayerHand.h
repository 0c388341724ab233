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
    const auto direction = float(Input::Held(SDLK_RIGHT) - Input::Held(SDLK_LEFT));
    // thanks to the square root, the keys are still half as fast as usual at the slowest setting
    run.Push(run.steering.HoldKey(direction, Time::realDelta) *
             std::sqrt(LevelSettings::steeringSpeed / LevelSettings::usualSteeringSpeed));
    run.Steer(Input::Pointing(), LevelSettings::playfieldWidth * Canvas::PixelsPerUnit(), LevelSettings::steeringSpeed,
              Time::realDelta);
}
