#pragma once
#include "core/Values.h"

#include <vector>

enum class GameState { INHOME, INGAME, INGOLD };

/// Where the player is, and what only this run of the game remembers. What is saved stands in Settings.h, Counters.h
/// and Daily.h.
namespace GameContext {

inline Value<GameState> Gamestate{GameState::INHOME};

// the start
inline Value<bool> Ready{false};     ///< tables, texts and account are there
inline Value<bool> InSplash{false};  ///< its scene stands
inline Value<bool> SplashEnd{false}; ///< the first scene is chosen

// the present run
inline Value<bool> gameStart{false};
inline Value<bool> isRetry{false}; ///< begun from the revive window
inline Value<int> curSceneColor{-1};

// worlds take turns
inline const std::vector<int> SceneIdList{2024, 2026, 2015, 2029, 2025, 2028, 2027};
constexpr int StartTaskSceneId = 2027; ///< the reward of the last star task
inline Value<bool> lockScene{false};
inline Value<int> lockSceneId{2024};

// lists and windows
inline Value<int> mAuditionId{-1};  ///< the song whose preview plays
inline Value<int> SelectedTheme{0}; ///< the group of songs at the top of the home screen
inline Value<int> ShowRecommendListCount{0};
constexpr int ListInterval = 5;      ///< between two recommendations
inline Value<int> TotalPlayCount{0}; ///< runs finished

// endless runs
inline Value<std::vector<float>> ProgressValue{{0.1f, 0.2f, 0.4f, 0.6f, 0.8f}}; ///< where a round gets faster
inline Value<float> roundNumber{1};
inline Value<float> roundIntervalTime{1}; ///< seconds
inline Value<float> endless_StartSpeed{1};
inline Value<float> endless_IntervalSpeed{0.15f}; ///< more with each round
inline Value<float> endless_SpeedAdd{0.03f};      ///< more with each step of a round
inline void ResetEndlessRound() { roundNumber = 1; }
float GetEndlessSpeed(float progress);

} // namespace GameContext
