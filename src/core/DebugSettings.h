#pragma once
#include "core/Values.h"
#include "engine/base/Maths.h"

/// Switches and values with which developers try things out. Players play with these.
namespace DebugSettings {

inline Value<bool> isCheatInGame{false};   ///< the run cannot fail
inline Value<float> playerSpeed{0};        ///< above 0: that of every level
inline Value<float> AddSpeed{0.1f};        ///< of each speed-up
inline Value<bool> TestBomb{false};        ///< diamonds become bombs, long notes bosses
inline Value<float> vibrateInterval{0.2f}; ///< seconds between two hits of a boss, at least

/// How the camera shakes: in general, and for small hits. -1 leaves the camera's own.
struct Shake {
    float time, amount, decrease;
};
inline Value<Shake> shake{{0.2f, 0.2f, 15}};
inline Value<Shake> shake1{{0.1f, 0.05f, 15}};
inline Value<vec3> shakeVector3{{0, 0.5f, 0}};

STORED(bool, showFps, false);
STORED(int, FPSMin, 58);    ///< frames a second; fewer are told in the log while they are shown
STORED(bool, IpSim, false); ///< the songs are chosen by language alone

constexpr float SpiralBlockScale = 1.4f;

} // namespace DebugSettings
