#pragma once
#include "engine/time/Time.h"

#include <algorithm>
#include <type_traits>

/// Moves a value towards its target, quickly at first and then more and more slowly. Call it in every frame.
/// `perSecond` is the speed: at 5, a frame of 0.02 s closes a tenth of the distance. Long frames never go past the
/// target.
///
///     Approach(cameraX, ball.x, 5);
template <class Value>
void Approach(Value& value, const std::type_identity_t<Value>& target, float perSecond, float seconds = Time::delta) {
    value += (target - value) * std::min(1.0f, perSecond * seconds);
}
