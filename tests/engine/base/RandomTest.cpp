/*
 * Checks the ranges of random numbers, repeatable sequences, picks without duplicates and turns
 * through a list. Where a test depends on which values come up, it uses a fixed seed or a rule
 * that holds for any sequence, so chance can't make it fail.
 */
#include "engine/base/RandomPicks.h"

#include <gtest/gtest.h>

#include <set>

TEST(Random, IncludesBothEndsAndRepeatsWithTheSameSeed) {
    auto draw = [](uint64_t seed) {
        // A new source for each call makes the sequence depend on nothing but the seed.
        RandomSource source(seed);
        std::vector<int> drawn;
        for (int i = 0; i < 200; i++) drawn.push_back(source.Between(-1, 2));
        // Adding 10 keeps these values apart from those above. Index(3) gives 0 to 2 and excludes
        // 3, while Between includes both of its ends.
        for (int i = 0; i < 200; i++) drawn.push_back(10 + source.Index(3));
        return drawn;
    };
    EXPECT_EQ(draw(7), draw(7));
    EXPECT_NE(draw(7), draw(8));
    std::vector<int> drawn = draw(7);
    EXPECT_EQ((std::set{-1, 0, 1, 2, 10, 11, 12}), std::set(drawn.begin(), drawn.end()));
    EXPECT_THROW(Random::Index(0), std::out_of_range);
}

TEST(Random, PicksAreDifferentAndPointsStayInTheBox) {
    for (int i = 0; i < 100; ++i) {
        const std::vector<int> some = Random::Pick(std::vector{1, 2, 3, 4}, 3);
        EXPECT_EQ(3u, std::set(some.begin(), some.end()).size());
        EXPECT_NEAR(1, length(Random::Direction()), 1e-4f);
        EXPECT_NEAR(1, length(Random::FlatDirection()), 1e-4f);
        // The box is flat along z, so z has to be exactly 5.
        const vec3 place = Random::InBox({0, -2, 5}, {1, -1, 5});
        EXPECT_TRUE(place.x >= 0 && place.x <= 1 && place.y >= -2 && place.y <= -1 && place.z == 5);
    }
    // Asking for more items than there are returns those that exist.
    EXPECT_EQ(1u, Random::Pick(std::vector{1}, 3).size());
}

TEST(Random, EveryItemComesUpBeforeAnyRepeats) {
    RandomTurns turns;
    // 3 is no valid index, so the first comparison can't fail. Later `last` carries over from
    // round to round, which also forbids the end of one round from opening the next.
    size_t last = 3;
    for (int round = 0; round < 50; ++round) {
        std::set<size_t> had;
        for (int i = 0; i < 3; ++i) {
            const size_t now = turns.Next(3);
            EXPECT_NE(last, now);
            had.insert(last = now);
        }
        EXPECT_EQ((std::set<size_t>{0, 1, 2}), had);
    }
    // A single item may have to repeat, so the rule against repeats must not block it.
    EXPECT_EQ(0, turns.Next(1)); // the list now has only one item
    EXPECT_THROW(turns.Next(0), std::out_of_range);
}
