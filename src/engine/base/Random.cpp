/*
 * Draws floats, indices and points from the whole numbers of one seeded generator. RandomTurns
 * instead deals places from a shuffled list, and refills it when it runs out.
 */
#include "engine/base/Random.h"

#include <numeric>
#include <stdexcept>

int RandomSource::Between(int low, int high) {
    return std::uniform_int_distribution(std::min(low, high), std::max(low, high))(numbers);
}

float RandomSource::Between(float low, float high) {
    constexpr int steps = 1 << 24;
    // A float holds whole numbers up to 2^24 exactly, so no step is lost in the conversion.
    return low + (high - low) * (float(Between(0, steps)) / steps);
}

int RandomSource::Index(size_t count) {
    if (count == 0) throw std::out_of_range("can't pick from an empty list");
    return Between(0, int(count) - 1);
}

vec3 RandomSource::InSphere() {
    for (;;) {
        vec3 point(Between(-1.0f, 1.0f), Between(-1.0f, 1.0f), Between(-1.0f, 1.0f));
        // Points in the cube's corners are drawn again, which keeps the others evenly spread.
        if (glm::dot(point, point) <= 1) return point;
    }
}

RandomSource& Random::Common() {
    static RandomSource common(std::random_device{}());
    return common;
}

size_t RandomTurns::Next(size_t count) {
    if (count == 0) throw std::out_of_range("can't pick from an empty list");
    // The list may have shrunk since the last call. If it has grown, the new places wait for the
    // next refill.
    std::erase_if(upcoming, [=](size_t place) { return place >= count; });
    if (upcoming.empty()) {
        upcoming.resize(count);
        std::iota(upcoming.begin(), upcoming.end(), size_t(0));
        Random::Shuffle(upcoming);
        // The back is dealt next. With a single item, this swaps it with itself.
        if (upcoming.back() == lastPick) std::swap(upcoming.front(), upcoming.back());
    }
    lastPick = upcoming.back();
    upcoming.pop_back();
    return lastPick;
}
