#pragma once
#include "engine/sound/FourierTransform.h"

#include <span>
#include <vector>

/// How strong every frequency is in a short stretch of sound.
class Spectrum {
public:
    /// The ends of each stretch are faded, or a long held tone would rustle where it is cut.
    Spectrum(size_t size, size_t fade);

    /// Of as many samples as the size says; all frequencies between zero and half the rate, good until the next call.
    std::span<const float> GetSpectrum(std::span<const float> samples);

private:
    FourierTransform transform;
    std::vector<float> window, values, magnitudes;
};
