#pragma once
#include "core/Values.h"

/// Switches with which developers try things out (see DeveloperBar). Players play with these values.
namespace DebugSettings {

inline Value<bool> steersItself{false};    ///< the ball finds every block by itself
inline Value<bool> ballsOnRoad{false};     ///< to pick up, all the way
inline Value<bool> UseBallStacking{false}; ///< they carry each other, until a trap takes the lowest
inline Value<bool> TestBomb{false};        ///< lanterns with diamonds must stay dark, long ones are great ones
inline Value<float> songSpeed{1};          ///< of every run, while it is not 1
inline Value<int> NeedLag{0};              ///< milliseconds that each frame takes more
STORED(int, FPSMin, "FPSMin", 58);         ///< frames a second; fewer are told in the log
STORED(bool, IpSim, "IpSim", false);       ///< the songs are chosen by language alone

} // namespace DebugSettings
