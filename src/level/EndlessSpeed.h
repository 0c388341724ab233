#pragma once
#include "core/Values.h"

/// Endless runs speed up with every round, and in small steps within a round.
namespace EndlessSpeed {

inline Value<float> startSpeed{1};   ///< speed at the start of the first round
inline Value<float> perRound{0.15f}; ///< added with every round
inline Value<float> perStep{0.03f};  ///< added with every step of a round

/// Returns the speed as a multiple of the song's own. `round` counts from 0; `progress` is how much of the round has
/// been played, from 0 to 1.
float At(int round, float progress);

} // namespace EndlessSpeed
