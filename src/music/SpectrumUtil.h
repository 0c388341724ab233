#pragma once
#include <span>
#include <vector>

/// Small sums over spectra and curves.
namespace SpectrumUtil {

/// The strength of every bin between zero and half the sample rate, from what FourierTransform gives.
void SpectrumMagnitude(std::span<const float> spectrum, std::span<float> magnitudes);

/// From start to before end.
float Sum(std::span<const float> values, size_t start, size_t end);

/// Each value becomes the mean of the `width` around it, those before it smoothed already. The first one counts as 0.
void Smooth(std::span<float> values, int width);

/// `times` as many values, on straight lines between the old ones; the last stretch is 0.
std::vector<float> StretchArray(std::span<const float> values, int times);

} // namespace SpectrumUtil
