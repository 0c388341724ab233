#pragma once
#include "core/Values.h"

namespace LevelSettings {

STORED(float, PlayerSpeed, "PlayerSpeed", 35); ///< how far the ball goes aside for a drag across the whole screen
STORED(bool, Customize, "Customize", false);   ///< the player has set it himself, not by one of the presets

} // namespace LevelSettings
