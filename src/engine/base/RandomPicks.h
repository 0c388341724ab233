#pragma once
#include "engine/base/Random.h"

/// More random values, from the shared generator or another one.
namespace Random {

/// Returns a vector of length 1.
inline vec3 Direction(RandomSource& source = Common()) {
    for (;;) {
        const vec3 direction = source.InSphere();
        if (const float distance = length(direction); distance > 1e-3f) return direction / distance;
    }
}

/// Returns a flat vector of length 1.
inline vec2 FlatDirection(RandomSource& source = Common()) {
    const float angle = source.Between(0.0f, glm::two_pi<float>());
    return {std::cos(angle), std::sin(angle)};
}

inline vec3 InBox(vec3 low, vec3 high, RandomSource& source = Common()) {
    vec3 place;
    for (int axis = 0; axis < 3; ++axis) place[axis] = source.Between(low[axis], high[axis]);
    return place;
}

/// Returns up to `count` different items of a list.
template <class T>
std::vector<T> Pick(std::vector<T> list, size_t count, RandomSource& source = Common()) {
    source.Shuffle(list);
    if (count < list.size()) list.erase(list.begin() + ptrdiff_t(count), list.end());
    return list;
}

} // namespace Random
