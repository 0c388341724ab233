/*
 * Derives the speed from the round and the steps already reached, rounded to hundredths.
 */
#include "level/EndlessSpeed.h"

#include <algorithm>
#include <cmath>

float EndlessSpeed::At(int round, float progress) {
    constexpr float steps[] = {0.1f, 0.2f, 0.4f, 0.6f, 0.8f};
    const auto taken = std::ranges::count_if(steps, [=](float from) { return progress >= from; });
    // With the default values, round 2 at progress 0.5 has taken three steps: 1 + 0.3 + 0.09 =
    // 1.39.
    const float more = float(round) * perRound + perStep * float(taken);
    return std::nearbyint((startSpeed + more) * 100) / 100;
}
