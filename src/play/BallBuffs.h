#pragma once
#include "level/Landing.h"

/// Adds the buffs of the player's ball to a run.
namespace BallBuffs {

/// Call this after the run's `Start`, which resets the score.
void Apply(RunScore& score, LandingWidths& widths);

} // namespace BallBuffs
