#pragma once
#include "core/Values.h"

/// Where the player is: on the home pages, on a road or in the diamond rain. The lantern range counts as home.
enum class GameState { Home, Road, Rain };

inline Value<GameState> gameState{GameState::Home};

/// False while another program's window is in front. Pause anything that players would miss.
inline Value<bool> isInFront{true};
