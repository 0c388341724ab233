#pragma once
#include "engine/base/Maths.h"

#include <algorithm>
#include <random>
#include <vector>

/// A source of chance that draws the same again after the same seed.
class RandomSource {
public:
    explicit RandomSource(uint64_t seed) : numbers(seed) {}

    int Between(int low, int high);       ///< both ends included, in either order
    float Between(float low, float high); ///< the same
    int Index(size_t count);              ///< 0 to count - 1
    vec3 InSphere();                      ///< anywhere within 1 of the middle
    void Shuffle(auto&& list) { std::ranges::shuffle(list, numbers); }

private:
    std::mt19937_64 numbers;
};

/// The game's common source. Who needs a row of draws of its own makes a RandomSource.
///
///     if (Random::Between(1, 100) <= chance) ...
///     auto& song = songs[Random::Index(songs.size())];
namespace Random {

RandomSource& Common();
inline void Seed(uint64_t seed) { Common() = RandomSource(seed); }

inline int Between(int low, int high) { return Common().Between(low, high); }
inline float Between(float low, float high) { return Common().Between(low, high); }
inline int Index(size_t count) { return Common().Index(count); }
inline vec3 InSphere() { return Common().InSphere(); }
void Shuffle(auto&& list) { Common().Shuffle(list); }

} // namespace Random

/// Each place of a list comes once, in random order, before any comes again, and none twice in a row.
///
///     tip->text = tips[turns.Next(tips.size())];
class RandomTurns {
public:
    size_t Next(size_t count);

private:
    std::vector<size_t> coming;
    size_t last = size_t(-1);
};
