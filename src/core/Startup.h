#pragma once
#include "core/Values.h"

/// The stages of the game's start.
namespace Startup {

inline Value<bool> isReady{false};         ///< tables, texts and account are loaded
inline Value<bool> isInSplash{false};      ///< the start-up scene is on the screen
inline Value<bool> isLeavingSplash{false}; ///< the scene after the start-up scene has begun to load

} // namespace Startup
