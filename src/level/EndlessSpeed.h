#pragma once
#include "core/Values.h"

/// Endless runs get faster with each round, and with each step of one.
namespace EndlessSpeed {

inline Value<float> first{1};
inline Value<float> perRound{0.15f}; ///< more with each round
inline Value<float> perStep{0.03f};  ///< more with each step

/// Times the song's own speed. The first round is 0; `progress` is the share of it that was played.
float At(int round, float progress);

} // namespace EndlessSpeed
