#pragma once

/// Once a day it rains diamonds, and whoever taps catches them. Each is the player's from the moment it is caught.
namespace DiamondRain {

/// Whether today's has been played.
bool IsOver();

} // namespace DiamondRain
