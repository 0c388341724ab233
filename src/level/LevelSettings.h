#pragma once
#include "core/Values.h"

/// Settings of the player and the developer that change how a level plays.
namespace LevelSettings {

/// Width of the playfield in UI units. It is as wide as a phone held upright, however wide the window is.
inline constexpr float columnWidth = 1080;

STORED(float, PlayerSpeed, "PlayerSpeed", 35); ///< units the ball moves for a drag across the playfield
STORED(bool, Customize, "Customize", false);   ///< true if the player chose a speed that isn't a preset

inline Value<float> HitPointScale{45}; ///< gravity on the ball
inline Value<float> DoubleHz{0.1f};    ///< softens short hops; also half the time between two points of a long lantern
inline Value<int> MergeTime{9};        ///< number of blocks in the shortest spiral

// the lantern range
inline constexpr float MoveDistance = 10.8f;                       ///< units a lantern falls
inline Value<float> EnemySpeed{5};                                 ///< units per second
inline float EnemyMoveTime() { return MoveDistance / EnemySpeed; } ///< seconds
inline constexpr float afterLostLife = 1.5f;                       ///< seconds before another life can be lost

} // namespace LevelSettings
