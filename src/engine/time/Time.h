#pragma once
#include <cstdint>

/// The game's one scaled time. Frames, waits, delays, tweens, particles and animations follow it; sound never does.
namespace Time {

inline double game = 0;        ///< seconds since the start, as the game has lived them
inline double real = 0;        ///< seconds since the start, whatever the scale
inline float delta = 0;        ///< the length of this frame in game time
inline float realDelta = 0;    ///< and in real time
inline float scale = 1;        ///< at 0 nothing becomes due
inline uint64_t frame = 0;     ///< many rules count frames
constexpr float fixed = 0.02f; ///< the length of a fixed step

/// Begins the next frame.
void Advance(float realSeconds);

} // namespace Time
