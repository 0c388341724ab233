#include "side/LanternVibration.h"

#include "data/GameConstants.h"

int LanternVibration::AddHit(bool isDouble, bool isInSeries, float now) {
    constexpr float maxDoubleGap = 0.25f; // seconds
    constexpr float minSeriesGap = 0.18f; // 0.2 seconds less a frame, because hits are noticed up to a frame late
    if (isInSeries) {
        if (now - lastInSeries < minSeriesGap) return 0;
        lastInSeries = now;
    }
    const bool isSecond = now - firstOfDouble < maxDoubleGap;
    firstOfDouble = isDouble && !isSecond ? now : -1000;
    if (!isDouble) return int(GameConstants::weakVibrationMs);
    return isSecond ? int(GameConstants::strongVibrationMs) : 0;
}
