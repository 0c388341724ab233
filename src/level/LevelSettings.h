#pragma once
#include "core/Values.h"

/// Settings that change how a level plays. Some are for players, the others for developers.
namespace LevelSettings {

/// Width of the playfield in UI units. It is as wide as a phone held upright, however wide the window is.
inline constexpr float playfieldWidth = 1080;

inline constexpr float usualSteeringSpeed = 35; ///< units the ball moves for a drag across the playfield
STORED(float, steeringSpeed, "PlayerSpeed", usualSteeringSpeed); ///< the speed that the player chose
STORED(bool, isCustomSpeed, "Customize", false); ///< true if the player chose a speed that isn't a preset

inline Value<float> ballGravity{45};
inline Value<float> hopSoftness{0.1f}; ///< lowers the gravity of short hops
inline Value<int> minSpiralBlocks{9};

// the lantern range
inline constexpr float lanternFallDistance = 10.8f;                          ///< units a lantern falls
inline Value<float> lanternSpeed{5};                                         ///< units per second
inline float LanternSeconds() { return lanternFallDistance / lanternSpeed; } ///< how long a lantern falls
inline Value<float> lanternMomentSeconds{0.2f}; ///< how often a long lantern in the beam earns points
inline constexpr float safeSeconds = 1.5f;      ///< after losing a life, the player can't lose another for this long

} // namespace LevelSettings
