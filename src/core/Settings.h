#pragma once
#include "core/Values.h"

/// What the player has chosen. 1 is on, 0 off.
namespace GameContext {

STORED(int, IsSoundOn, 1);
STORED(int, IsMusicOn, 1);
STORED(int, IsHitSoundOn, 1);
STORED(int, IsVibrate, 1);
STORED(int, MusicDelayTime, 0);  ///< milliseconds; below 0 for who hears the music late
STORED(bool, IsLowLevel, false); ///< fewer effects
STORED(int, SelectedTheme, 0);   ///< the page of the home screen
STORED(int, DebugLevel, 0);      ///< from which level on the log is written; 0: as the game was built

} // namespace GameContext
