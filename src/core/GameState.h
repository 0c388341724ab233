#pragma once
#include "core/Values.h"

/// Where the player is: among the pages of home, on a road, or in the diamond rain.
enum class GameState { Home, Road, Rain };

inline Value<GameState> gameState{GameState::Home};
