#pragma once
#include "core/Values.h"

/// How far the game has started.
namespace Startup {

inline Value<bool> isReady{false};         ///< tables, texts and account are loaded
inline Value<bool> isInSplash{false};      ///< the start-up scene is on the screen
inline Value<bool> isLeavingSplash{false}; ///< the first real scene is loading

} // namespace Startup
