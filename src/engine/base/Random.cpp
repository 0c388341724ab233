#include "engine/base/Random.h"

#include <numeric>
#include <stdexcept>

int RandomSource::Between(int low, int high) {
    return std::uniform_int_distribution(std::min(low, high), std::max(low, high))(numbers);
}

float RandomSource::Between(float low, float high) {
    constexpr int steps = 1 << 24;
    return low + (high - low) * (float(Between(0, steps)) / steps);
}

int RandomSource::Index(size_t count) {
    if (count == 0) throw std::out_of_range("a random place in an empty list");
    return Between(0, int(count) - 1);
}

vec3 RandomSource::InSphere() {
    for (;;) {
        vec3 point(Between(-1.0f, 1.0f), Between(-1.0f, 1.0f), Between(-1.0f, 1.0f));
        if (glm::dot(point, point) <= 1) return point;
    }
}

RandomSource& Random::Common() {
    static RandomSource common(std::random_device{}());
    return common;
}

size_t RandomTurns::Next(size_t count) {
    if (count == 0) throw std::out_of_range("whose turn it is in an empty list");
    std::erase_if(coming, [=](size_t place) { return place >= count; });
    if (coming.empty()) {
        coming.resize(count);
        std::iota(coming.begin(), coming.end(), size_t(0));
        Random::Shuffle(coming);
        if (coming.back() == last) std::swap(coming.front(), coming.back());
    }
    last = coming.back();
    coming.pop_back();
    return last;
}
