#pragma once
#include "core/Values.h"

/// Settings for developers, see DeveloperBar. Players always get the values below.
namespace DebugSettings {

inline Value<bool> steersItself{false};   ///< the ball lands on every block by itself
inline Value<bool> hasBallsOnRoad{false}; ///< puts balls to pick up all along the road
inline Value<bool> stacksBalls{false};    ///< picked-up balls form a stack, and a trap takes the lowest one
inline Value<bool> testsLanterns{false}; ///< turns lanterns with diamonds into dark ones, and long ones into great ones
inline Value<float> songSpeed{1};        ///< any value but 1 replaces the speed of songs, except in endless runs
inline Value<int> extraFrameMs{0};       ///< makes every frame this much longer
STORED(int, minFrameRate, "FPSMin", 58); ///< frames per second; DeveloperBar logs lower rates
STORED(bool, ignoresCountry, "IpSim", false); ///< the choice of songs only depends on the player's language

} // namespace DebugSettings
