/*
 * Computes the speed of an endless round from its number and the progress thresholds reached,
 * rounded to hundredths.
 */
#include "core/GameContext.h"

#include <algorithm>
#include <cmath>

float GameContext::GetEndlessSpeed(float progress) {
    auto steps = std::ranges::count_if(*ProgressValue, [=](float from) { return progress >= from; });
    float more = (roundNumber - 1) * endless_IntervalSpeed + endless_SpeedAdd * float(steps);
    return std::nearbyint((endless_StartSpeed + more) * 100) / 100;
}
