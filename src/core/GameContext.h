#pragma once
#include "core/Values.h"

enum class GameState { INHOME, INGAME, INGOLD };

/// What the player is at.
namespace GameContext {

inline Value<GameState> Gamestate{GameState::INHOME};
inline Value<int> curSceneColor{-1};

} // namespace GameContext
