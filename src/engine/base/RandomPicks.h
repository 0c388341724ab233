#pragma once
#include "engine/base/Random.h"

/// More that can be left to chance, by the common source or by one's own.
namespace Random {

/// Of length 1.
inline vec3 Direction(RandomSource& source = Common()) {
    for (;;) {
        const vec3 way = source.InSphere();
        if (const float far = length(way); far > 1e-3f) return way / far;
    }
}

inline vec3 InBox(vec3 low, vec3 high, RandomSource& source = Common()) {
    vec3 place;
    for (int axis = 0; axis < 3; ++axis) place[axis] = source.Between(low[axis], high[axis]);
    return place;
}

/// So many of a list, each at most once.
template <class T>
std::vector<T> Pick(std::vector<T> list, size_t count, RandomSource& source = Common()) {
    source.Shuffle(list);
    if (count < list.size()) list.erase(list.begin() + ptrdiff_t(count), list.end());
    return list;
}

} // namespace Random
