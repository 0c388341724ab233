#pragma once
#include "core/Values.h"

namespace Settings {

STORED(bool, isSoundOn, "IsSoundOn", true);
STORED(bool, isMusicOn, "IsMusicOn", true);
STORED(bool, areLandingSoundsOn, "IsHitSoundOn", true);
STORED(float, musicVolume, "MusicVolume", 1);
STORED(float, soundVolume, "SoundVolume", 1);
STORED(bool, vibrates, "IsVibrate", true);
STORED(int, musicDelay, "MusicDelayTime", 0); ///< milliseconds; negative for players who hear the music late
STORED(bool, hasFewEffects, "IsLowLevel", false);
STORED(int, logLevel, "DebugLevel", 0); ///< the lowest `Log::Level` that is logged; 0: everything is logged

} // namespace Settings
