#include "engine/base/Random.h"

#include <gtest/gtest.h>

#include <set>

TEST(Random, ReachesBothEndsAndRepeatsAfterASeed) {
    auto draw = [](uint64_t seed) {
        RandomSource source(seed);
        std::vector<int> drawn;
        for (int i = 0; i < 200; i++) drawn.push_back(source.Between(-1, 2));
        for (int i = 0; i < 200; i++) drawn.push_back(10 + source.Index(3));
        return drawn;
    };
    EXPECT_EQ(draw(7), draw(7));
    EXPECT_NE(draw(7), draw(8));
    std::vector<int> drawn = draw(7);
    EXPECT_EQ((std::set{-1, 0, 1, 2, 10, 11, 12}), std::set(drawn.begin(), drawn.end()));
    EXPECT_THROW(Random::Index(0), std::out_of_range);
}
