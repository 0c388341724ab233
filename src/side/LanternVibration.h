#pragma once

/// Decides how long the device vibrates for each hit. Double hits vibrate once, but strongly. Hits in a quick series
/// don't all vibrate.
///
///     Device::Vibrate(vibration.AddHit(isDouble, isInSeries, clock));
struct LanternVibration {
    /// Counts a hit, and returns how long the device should vibrate for it, in milliseconds, or 0.
    int AddHit(bool isDouble, bool isInSeries, float now);

private:
    float firstOfDouble = -1000; ///< time of the first hit of a double; the next hit resets it
    float lastInSeries = -1000;  ///< time of the last vibration in a quick series
};
