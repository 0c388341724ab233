#pragma once
#include "engine/sound/FourierTransform.h"

#include <span>
#include <vector>

/// Measures how strong each frequency is in a short piece of sound.
class Spectrum {
public:
    /// Fades the first and last `fade` samples, because a hard cut adds noise to long tones.
    Spectrum(size_t size, size_t fade);

    /// Takes `size` samples. Returns the strengths of all frequencies between zero and half the sample rate, valid
    /// until the next call.
    std::span<const float> GetSpectrum(std::span<const float> samples);

private:
    FourierTransform transform;
    std::vector<float> window, values, magnitudes;
};
