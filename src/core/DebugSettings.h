#pragma once
#include "core/Values.h"

/// Switches with which developers try things out (see DeveloperBar). Players play with these values.
namespace DebugSettings {

inline Value<bool> isCheatInGame{false}; ///< the run cannot fail
STORED(int, FPSMin, "FPSMin", 58);       ///< frames a second; fewer are told in the log
STORED(bool, IpSim, "IpSim", false);     ///< the songs are chosen by language alone

} // namespace DebugSettings
