#pragma once
#include <span>
#include <vector>

/// Calculations with curves. A curve has one value for each step of a song.
namespace Curve {

/// Replaces each value with the mean of the `width` values around it. The values before it are already smoothed. The
/// first value and values beyond the ends count as 0.
void Smooth(std::span<float> values, int width);

/// Returns the mean of the `width` values around each value.
std::vector<float> MovingAverage(std::span<const float> values, int width);

/// Divides each value by the mean around it, so that loud passages don't hide soft ones. Adds `share` times the whole
/// curve's mean to the divisor, so that faint noise stays soft.
std::vector<float> Normalise(std::span<const float> values, int width, float share = 0.25f);

/// Returns the value at `place`, interpolated between its neighbours.
float At(std::span<const float> values, float place);

} // namespace Curve
