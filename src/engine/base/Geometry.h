#pragma once
#include "engine/base/Maths.h"

#include <bit>
#include <cmath>
#include <vector>

/// Angles, points on curves, and several kinds of rounding.
///
///     place = Geometry::OnCurve(hand, above, counter, fraction);
///     now = Geometry::Wrap(now + step, count);
namespace Geometry {

/// Wraps an angle to the range from -180 to 180 degrees.
inline float SignedAngle(float degrees) {
    const float turn = std::remainder(degrees, 360.0f);
    return turn == -180 && degrees > 0 ? 180 : turn;
}

/// Wraps an index around the ends of a list: -1 becomes the last index, and `count` becomes 0.
constexpr int Wrap(int index, int count) { return count < 1 ? 0 : (index % count + count) % count; }

/// Returns a point on the curve from `from` to `to`, which bends towards `pull`. `fraction` goes from 0 to 1.
inline vec3 OnCurve(vec3 from, vec3 pull, vec3 to, float fraction) {
    return mix(mix(from, pull, fraction), mix(pull, to, fraction), fraction);
}

// The functions below are not used yet.

/// Returns `count` points on the curve, at equal steps of `fraction`. The last point is `to`. `from` isn't included.
inline std::vector<vec3> Curve(vec3 from, vec3 pull, vec3 to, int count) {
    std::vector<vec3> points;
    for (int i = 1; i <= count; ++i) points.push_back(OnCurve(from, pull, to, float(i) / float(count)));
    return points;
}

/// Returns the point nearest to `point` on the line from `from` to `to`.
inline vec3 Nearest(vec3 point, vec3 from, vec3 to) {
    const vec3 line = to - from;
    const float squaredLength = dot(line, line);
    return squaredLength > 0 ? from + line * glm::clamp(dot(point - from, line) / squaredLength, 0.0f, 1.0f) : from;
}

/// True if `point` is at most `reach` away from the line from `from` to `to`.
inline bool IsOnLine(vec3 point, vec3 from, vec3 to, float reach = 1e-4f) {
    return distance(point, Nearest(point, from, to)) <= reach;
}

/// Shortens a vector that is longer than `maxLength`.
template <class Vector>
Vector Shortened(Vector vector, float maxLength) {
    return vector * std::min(1.0f, maxLength / std::max(length(vector), 1e-5f));
}

/// Rounds up if the fractional part is at least `limit`, and down otherwise.
inline int RoundUpFrom(float limit, float value) {
    const float whole = std::ceil(value);
    return int(whole) - (whole - value > 1 - limit);
}

inline int NearestEven(float value) { return 2 * int(std::nearbyint(value / 2)); }
inline int NextEven(float value) { return 2 * int(std::ceil(value / 2)); }

/// Returns the nearest power of two that is at most `max`. Halfway between two powers, it rounds up.
constexpr int NearestPowerOfTwo(int value, int max) {
    const unsigned above = std::bit_ceil(unsigned(value < 1 ? 1 : value)), below = above / 2;
    unsigned nearest = above - unsigned(value) > unsigned(value) - below ? below : above;
    if (value <= 1) nearest = 1;
    return int(nearest > unsigned(max) ? std::bit_floor(unsigned(max)) : nearest);
}

} // namespace Geometry
