/*
 * Weights the samples with a window that fades at both ends, transforms them, and takes the length
 * of each complex result.
 */
#include "music/Spectrum.h"

#include <cmath>
#include <numbers>

Spectrum::Spectrum(size_t size, size_t fade)
    : transform(size), window(size, 1.0f), values(size), magnitudes(size / 2 - 1) {
    for (size_t i = 0; i < fade; ++i) {
        const float share = (float(i) + 0.5f) / float(fade);
        // With a `fade` of 2, the outer two samples on each side get weights of about 0.15 and
        // 0.85.
        window[i] = window[size - 1 - i] = 0.5f - 0.5f * std::cos(std::numbers::pi_v<float> * share);
    }
}

std::span<const float> Spectrum::GetSpectrum(std::span<const float> samples) {
    for (size_t i = 0; i < values.size(); ++i) values[i] = samples[i] * window[i];
    transform.RealFFT(values);
    for (size_t i = 0; i < magnitudes.size(); ++i) {
        // Skips the first pair, which doesn't belong to a frequency in between.
        const float real = values[2 + 2 * i], imaginary = values[3 + 2 * i];
        magnitudes[i] = std::sqrt(real * real + imaginary * imaginary);
    }
    return magnitudes;
}
