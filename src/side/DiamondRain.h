#pragma once
#include "core/Values.h"

/// Rains diamonds once a day. Every tap catches one, and the player has it at once.
namespace DiamondRain {

constexpr int videoMultiplier = 3;

/// Diamonds caught in the current or the last rain.
inline Value<int> caught{0};

/// True if it has rained today. A rain in which the player caught nothing doesn't count.
bool IsOver();
void Begin();
void Catch();

} // namespace DiamondRain
