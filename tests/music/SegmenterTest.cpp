/*
 * Gives the segmenter a level of 20 with one ramp from frame 200, and checks which ramps count as
 * changes. The value found is the new level, negative after a fall: 120 frames at -0.1 end at 8
 * and give -8.
 */
#include "music/Segmenter.h"

#include <gtest/gtest.h>

TEST(Segmenter, IgnoresSmallAndVerySlowChanges) {
    const struct {
        float slope;
        int frames;
        std::vector<float> changes;
    } cases[] = {
        {0.1f, 100, {30}}, {0.1f, 50, {}}, {1, 15, {35}}, {-0.1f, 100, {}}, {-0.1f, 120, {-8}}, {0.03f, 500, {}},
    };
    for (const auto& one : cases) {
        Analysis song;
        for (int i = 0; i < 1000; ++i)
            song.magnitudeAvg.push_back(20 + one.slope * float(std::clamp(i - 200, 0, one.frames)));
        song.magnitudeSmooth = song.magnitudeAvg;
        const auto found = Segmenter::DetectChanges(song);
        ASSERT_EQ(one.changes.size(), found.size()) << one.slope << " for " << one.frames;
        for (size_t i = 0; i < found.size(); ++i) EXPECT_NEAR(one.changes[i], found[i].value, 0.01);
    }
}
