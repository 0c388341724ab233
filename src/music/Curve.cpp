#include "music/Curve.h"

#include <algorithm>
#include <numeric>

void Curve::Smooth(std::span<float> values, int width) {
    const int count = int(values.size());
    for (int i = 0; i < count; ++i) {
        const int first = std::max(i - width / 2, 1), end = std::max(std::min(i + width / 2, count), first);
        values[size_t(i)] = std::accumulate(values.begin() + first, values.begin() + end, 0.0f) / float(width);
    }
}

std::vector<float> Curve::StretchArray(std::span<const float> values, int times) {
    std::vector<float> stretched(values.size() * size_t(times));
    for (size_t i = 0; i + 1 < values.size(); ++i)
        for (int j = 0; j < times; ++j)
            stretched[i * size_t(times) + size_t(j)] =
                values[i] + float(j) / float(times) * (values[i + 1] - values[i]);
    return stretched;
}
