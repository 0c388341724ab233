#pragma once
#include "core/Values.h"

/// How far the start of the game has come.
namespace Startup {

inline Value<bool> Ready{false};     ///< tables, texts and account are there
inline Value<bool> InSplash{false};  ///< its scene stands
inline Value<bool> SplashEnd{false}; ///< the first scene is chosen

} // namespace Startup
