/*
 * Feeds series of hits to the vibration filter and checks which of them vibrate, and for how long.
 */
#include "side/LanternVibration.h"

#include <gtest/gtest.h>

#include <vector>

TEST(LanternVibration, NotEveryHitVibrates) {
    constexpr int weak = 15, strong = 45;
    struct Hit {
        float time;
        bool isDouble, isInSeries;
        int milliseconds; ///< length of the vibration, or 0 for none
    };
    // Single hits vibrate weakly. Of double hits, only a second one soon after the first does, and
    // it uses up the pair, so the third is silent again. In a series, every other hit vibrates.
    const std::vector<Hit> runs[] = {
        {{0, false, false, weak}, {0.1f, false, false, weak}},
        {{0, true, false, 0}, {0.05f, true, false, strong}, {0.1f, true, false, 0}},
        {{0, true, false, 0}, {1, true, false, 0}, {1.1f, false, false, weak}, {1.15f, true, false, 0}},
        {{0, false, true, weak}, {0.1f, false, true, 0}, {0.2f, false, true, weak}},
    };
    // Each run gets its own filter, since it remembers earlier hits.
    for (const auto& run : runs)
        for (LanternVibration vibration; const auto& hit : run)
            EXPECT_EQ(hit.milliseconds, vibration.AddHit(hit.isDouble, hit.isInSeries, hit.time)) << hit.time;
}
