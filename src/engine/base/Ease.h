#pragma once

/// How a movement begins and ends.
namespace Ease {

enum Kind : int {
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InSine,
    OutSine,
    InOutSine,
    OutBack
};

/// The share of the way at the share `time` of the duration. Only OutBack goes past its aim, by the overshoot.
float At(Kind kind, float time, float overshoot = 1.70158f);

} // namespace Ease
