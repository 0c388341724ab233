#pragma once
#include "level/Landing.h"

/// Adds the buffs of the player's ball to a run.
namespace BallBuffs {

/// Call this before a run starts.
void Apply(RunScore& score, LandingWidths& widths);

} // namespace BallBuffs
