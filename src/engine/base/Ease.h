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

/// Returns how far a movement has got, from 0 to 1. `time` is the fraction of its duration that has passed. OutBack
/// first goes past 1 and then returns; a larger `overshoot` takes it further.
float At(Kind kind, float time, float overshoot = 1.70158f);

} // namespace Ease
