#pragma once
#include <cstdint>

/// Game time. `scale` affects routines, delays, tweens, particles and animations, but not sound.
namespace Time {

inline double game = 0;     ///< seconds since the start, scaled
inline double real = 0;     ///< seconds since the start, unscaled
inline float delta = 0;     ///< length of this frame in seconds, scaled
inline float realDelta = 0; ///< length of this frame in seconds, unscaled
inline float scale = 1;     ///< 0 stops the game
inline uint64_t frame = 0;  ///< frames since the start
constexpr float fixedStepSeconds = 0.02f;

/// Starts the next frame.
void Advance(float realSeconds);

} // namespace Time
