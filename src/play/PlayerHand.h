#pragma once
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "level/LevelSettings.h"

#include <SDL_keycode.h>
#include <cmath>

/// Lets the player steer a run, once in a frame: whatever points drags, the arrow keys push.
template <class Run>
void SteerByHand(Run& run) {
    constexpr float arrowsPush = 25, usual = 35; // units in a second, at the speed that a new player has
    const float push = arrowsPush * std::sqrt(LevelSettings::steeringSpeed / usual); // the slowest reaches every block
    run.Push(push * Time::realDelta * float(Input::Held(SDLK_RIGHT) - Input::Held(SDLK_LEFT)));
    run.Steer(Input::Pointing(), LevelSettings::playfieldWidth * Canvas::PixelsAUnit(), LevelSettings::steeringSpeed,
              Time::realDelta);
}
