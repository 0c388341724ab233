#pragma once
#include <cstdint>

/// How long the device shakes for a hit. Two that belong together shake once, and strongly; one that gives hit after
/// hit not with each of them.
///
///     Device::Rumble(vibration.For(isDouble, isMoment, clock));
struct HitVibration {
    /// Milliseconds, or 0.
    int For(bool isDouble, bool isOneOfMany, float now);

private:
    float waitsSince = -1000; ///< for the second one
    float lastOfMany = -1000;
};
