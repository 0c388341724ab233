#pragma once
#include <span>
#include <vector>

/// What is done to curves of a song, one value a frame.
namespace Curve {

/// Each value becomes the mean of the `width` around it, those before it smoothed already. The first one counts as 0.
void Smooth(std::span<float> values, int width);

/// The mean of as many values around each.
std::vector<float> Around(std::span<const float> values, int width);

/// Each value as a multiple of those around it: a loud passage must not silence a soft one.
std::vector<float> Even(std::span<const float> values, int width, float share = 0.25f);

/// Between two values, on a straight line.
float At(std::span<const float> values, float place);

} // namespace Curve
