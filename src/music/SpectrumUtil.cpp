/*
 * Works on plain spans, so the callers must provide enough values.
 */
#include "music/SpectrumUtil.h"

#include <algorithm>
#include <cmath>
#include <numeric>

void SpectrumUtil::SpectrumMagnitude(std::span<const float> spectrum, std::span<float> magnitudes) {
    // For n magnitudes, the spectrum needs at least 2n + 2 values.
    for (size_t i = 0; i < magnitudes.size(); ++i) {
        const float real = spectrum[2 + 2 * i], imaginary = spectrum[3 + 2 * i];
        magnitudes[i] = std::sqrt(real * real + imaginary * imaginary);
    }
}

float SpectrumUtil::Sum(std::span<const float> values, size_t start, size_t end) {
    return start < end ? std::accumulate(values.begin() + long(start), values.begin() + long(end), 0.0f) : 0;
}

void SpectrumUtil::Smooth(std::span<float> values, int width) {
    const int count = int(values.size());
    for (int i = 0; i < count; ++i) {
        // A `width` of 4 at index 5 covers 3 to 6, where 3 and 4 are smoothed already. Near the
        // ends fewer values are summed but still divided by `width`, so the curve sinks there.
        const int first = std::max(i - width / 2, 1), end = std::min(i + width / 2, count);
        values[size_t(i)] = first < end ? Sum(values, size_t(first), size_t(end)) / float(width) : 0;
    }
}

std::vector<float> SpectrumUtil::StretchArray(std::span<const float> values, int times) {
    // For example, {1, 3} with `times` 2 becomes {1, 2, 0, 0}.
    std::vector<float> stretched(values.size() * size_t(times));
    for (size_t i = 0; i + 1 < values.size(); ++i)
        for (int j = 0; j < times; ++j)
            stretched[i * size_t(times) + size_t(j)] =
                values[i] + float(j) / float(times) * (values[i + 1] - values[i]);
    return stretched;
}
