#pragma once
#include "core/Values.h"

/// What the player has chosen.
namespace Settings {

STORED(bool, soundOn, "IsSoundOn", true);
STORED(bool, musicOn, "IsMusicOn", true);
STORED(bool, landingsOn, "IsHitSoundOn", true); ///< the sounds of landings
STORED(float, musicVolume, "MusicVolume", 1);
STORED(float, soundVolume, "SoundVolume", 1);
STORED(bool, vibrates, "IsVibrate", true);
STORED(int, musicDelay, "MusicDelayTime", 0); ///< milliseconds; below 0 for who hears the music late
STORED(bool, fewEffects, "IsLowLevel", false);
STORED(int, logLevel, "DebugLevel", 0); ///< from which level on the log is written; 0: as the game was built

} // namespace Settings
