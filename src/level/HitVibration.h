#pragma once
#include <cstdint>

/// Decides how long the device vibrates for each hit. Double hits vibrate once, but strongly. Hits in a quick series
/// don't all vibrate.
///
///     Device::Vibrate(vibration.For(isDouble, isMoment, clock));
struct HitVibration {
    /// Returns milliseconds; 0 is no vibration.
    int For(bool isDouble, bool isOneOfMany, float now);

private:
    float waitsSince = -1000; ///< time of a double's first hit, until the second comes
    float lastOfMany = -1000; ///< time of the last hit of a series that vibrated
};
