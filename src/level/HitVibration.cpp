/*
 * Decides from the times of earlier hits: a series is thinned out, and the first hit of a double
 * stays silent until the second makes it strong.
 */
#include "level/HitVibration.h"

#include "data/GameConstants.h"

int HitVibration::For(bool isDouble, bool isOneOfMany, float now) {
    constexpr float longestWait = 0.25f, seriesGap = 0.3f; // seconds
    if (isOneOfMany) {
        // A silenced hit doesn't move lastOfMany, so of hits every 0.2 s every other one passes.
        if (now - lastOfMany < seriesGap) return 0;
        lastOfMany = now;
    }
    const bool isSecond = now - firstOfDouble < longestWait;
    firstOfDouble = isDouble && !isSecond ? now : -1000;
    if (!isDouble) return int(GameConstants::weakVibrationMs);
    return isSecond ? int(GameConstants::strongVibrationMs) : 0;
}
