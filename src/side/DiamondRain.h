#pragma once
#include "core/Values.h"

/// Once a day it rains diamonds, and whoever taps catches them. Each is the player's from the moment it is caught.
namespace DiamondRain {

constexpr int videoPays = 3; ///< times what was caught

/// In the rain that falls now, or fell last.
inline Value<int> caught{0};

/// Whether today's has been played. One in which nothing was caught doesn't count.
bool IsOver();
void Begin();
void Catch();

} // namespace DiamondRain
