#pragma once
#include "engine/base/Maths.h"

#include <algorithm>
#include <random>
#include <vector>

/// A random number generator. The same seed produces the same numbers.
class RandomSource {
public:
    explicit RandomSource(uint64_t seed) : numbers(seed) {}

    int Between(int low, int high); ///< includes `low` and `high`, which can be in either order
    float Between(float low, float high);
    int Index(size_t count); ///< 0 to count - 1
    vec3 InSphere();         ///< a point at most 1 unit from (0, 0, 0)
    void Shuffle(auto&& list) { std::ranges::shuffle(list, numbers); }

private:
    std::mt19937_64 numbers;
};

/// The generator that the whole game shares. Code that needs its own sequence creates a RandomSource.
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
/// Returns a point between (0, 0, 0) and (1, 1, 1), always the same one for an index. These points are spread evenly.
inline vec3 Scattered(int index) { return glm::fract(float(index + 1) * vec3(0.8191725f, 0.6710436f, 0.5497005f)); }

} // namespace Random

/// Picks items in random order. Each one comes up once before any is repeated, and none comes up twice in a row, unless
/// it is the only one.
///
///     tip->text = tips[turns.Next(tips.size())];
class RandomTurns {
public:
    size_t Next(size_t count);

private:
    std::vector<size_t> upcoming;
    size_t lastPick = size_t(-1);
};
