#pragma once
#include <span>
#include <vector>

/// What is done to curves of a song, one value a frame.
namespace Curve {

/// Each value becomes the mean of the `width` around it, those before it smoothed already. The first one counts as 0.
void Smooth(std::span<float> values, int width);

/// `times` as many values, on straight lines between the old ones; the last stretch is 0.
std::vector<float> StretchArray(std::span<const float> values, int times);

} // namespace Curve
