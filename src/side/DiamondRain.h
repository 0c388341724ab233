#pragma once
#include "core/Values.h"

/// Makes it rain diamonds once a day. Every tap catches a diamond, which the player keeps even after leaving early.
namespace DiamondRain {

constexpr int videoMultiplier = 3;

/// Diamonds caught in the current or the last rain.
inline Value<int> caught{0};

/// True if it has rained today. A rain in which the player caught nothing doesn't count.
bool IsOver();
void Begin();
void Catch();

} // namespace DiamondRain
