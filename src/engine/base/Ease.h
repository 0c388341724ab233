#pragma once

/// Easing curves: how a movement speeds up and slows down.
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

/// Returns how far the movement has got after the fraction `time` of its duration. Only OutBack goes past 1, by
/// `overshoot`.
float At(Kind kind, float time, float overshoot = 1.70158f);

} // namespace Ease
