#pragma once
#include "core/Values.h"

/// What the player and the developer can set about how a level plays.
namespace LevelSettings {

/// A level is played in a column as wide as an upright phone, in units of the interface, however wide the window is.
inline constexpr float columnWidth = 1080;

STORED(float, PlayerSpeed, "PlayerSpeed", 35); ///< how far the ball goes aside for a drag across that column
STORED(bool, Customize, "Customize", false);   ///< the player has set it himself, not by one of the presets

inline Value<float> HitPointScale{45}; ///< how hard the ball is pulled down
inline Value<float> DoubleHz{0.1f};    ///< seconds: softens short hops; half of what a long lantern pays for at a time
inline Value<int> MergeTime{9};        ///< blocks of the shortest spiral

// lanterns that fall towards the player
inline constexpr float MoveDistance = 10.8f;
inline Value<float> EnemySpeed{5};                                 ///< units in a second
inline float EnemyMoveTime() { return MoveDistance / EnemySpeed; } ///< seconds
inline constexpr float afterLostLife = 1.5f;                       ///< seconds in which nothing costs another one

} // namespace LevelSettings
