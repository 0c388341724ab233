#pragma once
#include "engine/base/Maths.h"

#include <bit>
#include <cmath>
#include <vector>

/// Points, curves, and numbers that have to be whole ones of some kind. The game itself asks only for SignedAngle and
/// Around yet.
///
///     place = Geometry::OnCurve(hand, above, counter, share);
///     now = Geometry::Wrap(now + step, count);
namespace Geometry {

/// On the curve between two points that a third one pulls to itself, from 0 to 1.
inline vec3 OnCurve(vec3 from, vec3 pull, vec3 to, float share) {
    return mix(mix(from, pull, share), mix(pull, to, share), share);
}

/// So many points of it, in equal steps. The last one is its end; its beginning is none of them.
inline std::vector<vec3> Curve(vec3 from, vec3 pull, vec3 to, int count) {
    std::vector<vec3> points;
    for (int i = 1; i <= count; ++i) points.push_back(OnCurve(from, pull, to, float(i) / float(count)));
    return points;
}

/// The place nearest to a point on the line between two others.
inline vec3 Nearest(vec3 point, vec3 from, vec3 to) {
    const vec3 way = to - from;
    const float length = dot(way, way);
    return length > 0 ? from + way * glm::clamp(dot(point - from, way) / length, 0.0f, 1.0f) : from;
}

/// The same direction as an angle from -180 to 180 degrees.
inline float SignedAngle(float degrees) {
    const float turn = std::remainder(degrees, 360.0f);
    return turn == -180 && degrees > 0 ? 180 : turn;
}

/// Counting on behind the last place begins at 0 again, and the other way round.
constexpr int Wrap(int place, int count) { return count < 1 ? 0 : (place % count + count) % count; }

/// Up from the given share of a whole one on.
inline int RoundUpFrom(float share, float value) {
    const float whole = std::ceil(value);
    return int(whole) - (whole - value > 1 - share);
}

inline int NearestEven(float value) { return 2 * int(std::nearbyint(value / 2)); }
inline int NextEven(float value) { return 2 * int(std::ceil(value / 2)); }

/// At most `most`. Between two of them the larger one is near.
constexpr int NearestPowerOfTwo(int value, int most) {
    const unsigned above = std::bit_ceil(unsigned(value < 1 ? 1 : value)), below = above / 2;
    unsigned nearest = above - unsigned(value) > unsigned(value) - below ? below : above;
    if (value <= 1) nearest = 1;
    return int(nearest > unsigned(most) ? std::bit_floor(unsigned(most)) : nearest);
}

} // namespace Geometry
