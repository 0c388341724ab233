/*
 * Computes easing curves from a few accelerating ones: At limits the time to 0 to 1, and Out and
 * InOut derive the other shapes by mirroring In.
 */
#include "engine/base/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Ease {
namespace {

float In(Kind kind, float time) {
    switch (kind) {
    case InQuad: return time * time;
    case InCubic: return time * time * time;
    case InSine: return 1 - std::cos(time * std::numbers::pi_v<float> / 2);
    default: return time;
    }
}

// Runs the curve backwards and upside down: OutQuad at 0.25 is 1 - 0.75 * 0.75 = 0.4375.
float Out(Kind in, float time) { return 1 - In(in, 1 - time); }

float InOut(Kind in, float time) { return time < 0.5f ? In(in, time * 2) / 2 : 0.5f + Out(in, time * 2 - 1) / 2; }

} // namespace

float At(Kind kind, float time, float overshoot) {
    time = std::clamp(time, 0.0f, 1.0f);
    switch (kind) {
    case OutQuad: return Out(InQuad, time);
    case InOutQuad: return InOut(InQuad, time);
    case OutCubic: return Out(InCubic, time);
    case InOutCubic: return InOut(InCubic, time);
    case OutSine: return Out(InSine, time);
    case InOutSine: return InOut(InSine, time);
    case OutBack: {
        float left = time - 1;
        // `left` runs from -1 to 0, so the curve starts at 0 and ends at 1 whatever the overshoot
        // is.
        return 1 + left * left * ((overshoot + 1) * left + overshoot);
    }
    default: return In(kind, time);
    }
}

} // namespace Ease
