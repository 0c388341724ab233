/*
 * Smooths, levels and samples curves; only `Smooth` overwrites its input.
 */
#include "music/Curve.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numeric>

void Curve::Smooth(std::span<float> values, int width) {
    const int count = int(values.size());
    for (int i = 0; i < count; ++i) {
        // With `width` 1, index 0 would end before `first`; the outer `max` makes that range empty
        // instead.
        const int first = std::max(i - width / 2, 1), end = std::max(std::min(i + width / 2, count), first);
        values[size_t(i)] = std::accumulate(values.begin() + first, values.begin() + end, 0.0f) / float(width);
    }
}

std::vector<float> Curve::MovingAverage(std::span<const float> values, int width) {
    const int count = int(values.size());
    std::vector<double> sums(values.size() + 1);
    std::partial_sum(values.begin(), values.end(), sums.begin() + 1, std::plus<double>());
    std::vector<float> means(values.size());
    for (int i = 0; i < count; ++i) {
        const int first = std::max(i - width / 2, 0), end = std::min(i + (width + 1) / 2, count);
        // Subtracting running totals gives the window's sum whatever its width. At index 0,
        // `width` 4 leaves two values, so the sum is divided by 2.
        means[size_t(i)] = float((sums[size_t(end)] - sums[size_t(first)]) / (end - first));
    }
    return means;
}

std::vector<float> Curve::Normalise(std::span<const float> values, int width, float share) {
    auto even = MovingAverage(values, width);
    const float mean = std::accumulate(values.begin(), values.end(), 0.0f) / float(std::max<size_t>(values.size(), 1));
    // With `share` 0.25 and a mean of 1, 0.02 among values averaging 0.01 becomes about 0.08, not
    // 2. The tiny constant avoids 0 / 0 in silence.
    for (size_t i = 0; i < even.size(); ++i) even[i] = values[i] / (even[i] + share * mean + 1e-9f);
    return even;
}

float Curve::At(std::span<const float> values, float place) {
    // Needs at least one value, because `size() - 1` wraps around for an empty curve.
    const float inside = std::clamp(place, 0.0f, float(values.size() - 1));
    const auto before = size_t(inside);
    return std::lerp(values[before], values[std::min(before + 1, values.size() - 1)], inside - float(before));
}
