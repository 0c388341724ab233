#pragma once
#include "core/Values.h"

/// How far the game has started.
namespace Startup {

inline Value<bool> Ready{false};     ///< tables, texts and account are loaded
inline Value<bool> InSplash{false};  ///< the start-up scene is shown
inline Value<bool> SplashEnd{false}; ///< the first real scene is loading

} // namespace Startup
