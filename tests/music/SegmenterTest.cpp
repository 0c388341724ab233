#include "music/Segmenter.h"

#include <gtest/gtest.h>

TEST(Segmenter, OnlyLongOrSteepSlopesAreChanges) {
    const struct {
        float slope;
        int frames;
        std::vector<float> changes;
    } cases[] = {
        {0.1f, 100, {30}}, {0.1f, 50, {}}, {1, 15, {35}}, {-0.1f, 100, {}}, {-0.1f, 120, {-8}}, {0.03f, 500, {}},
    };
    for (const auto& way : cases) {
        Analysis song;
        for (int i = 0; i < 1000; ++i)
            song.magnitudeAvg.push_back(20 + way.slope * float(std::clamp(i - 200, 0, way.frames)));
        song.magnitudeSmooth = song.magnitudeAvg;
        const auto found = Segmenter::DetectChanges(song);
        ASSERT_EQ(way.changes.size(), found.size()) << way.slope << " for " << way.frames;
        for (size_t i = 0; i < found.size(); ++i) EXPECT_NEAR(way.changes[i], found[i].value, 0.01);
    }
}
