#include "side/LanternVibration.h"

#include "data/GameConstants.h"

int LanternVibration::AddHit(bool isDouble, bool isInSeries, float now) {
    constexpr float maxDoubleGap = 0.25f, minSeriesGap = 0.3f; // seconds
    if (isInSeries) {
        if (now - lastInSeries < minSeriesGap) return 0;
        lastInSeries = now;
    }
    const bool isSecond = now - firstOfDouble < maxDoubleGap;
    firstOfDouble = isDouble && !isSecond ? now : -1000;
    if (!isDouble) return int(GameConstants::weakVibrationMs);
    return isSecond ? int(GameConstants::strongVibrationMs) : 0;
}
