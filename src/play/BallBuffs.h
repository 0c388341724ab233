#pragma once
#include "level/Landing.h"

/// What the ball in use adds to a run, at the levels the player has reached.
namespace BallBuffs {

/// Call this before a run starts.
void Apply(RunScore& score, LandingWidths& widths);

} // namespace BallBuffs
