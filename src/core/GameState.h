#pragma once
#include "core/Values.h"

/// Where the player is: among the pages of home, on a road, or in the diamond rain.
enum class GameState { Home, Road, Rain };

inline Value<GameState> gameState{GameState::Home};

/// The player can steer. Behind another window nothing may go on that he would lose by looking away.
inline Value<bool> isInFront{true};
