#pragma once
#include "engine/base/Maths.h"

#include <span>

/// Returns a point on a smooth curve through evenly spaced points or numbers. `progress` runs from 0 to 1. A closed
/// curve ends where it begins.
template <class T>
T SmoothCurve(std::span<const T> points, float progress, bool isClosed = false) {
    const int count = int(points.size()), spans = isClosed ? count : count - 1;
    const float place = glm::clamp(progress, 0.0f, 1.0f) * float(spans);
    const int span = std::min(int(place), spans - 1);
    const auto at = [&](int i) {
        if (isClosed) return points[size_t((i + count) % count)];
        if (i < 0) return points[0] * 2.0f - points[1];
        if (i >= count) return points[size_t(count - 1)] * 2.0f - points[size_t(count - 2)];
        return points[size_t(i)];
    };
    const float t = place - float(span);
    const T a = at(span - 1), b = at(span), c = at(span + 1), d = at(span + 2);
    return b + 0.5f * t * (c - a + t * (2.0f * a - 5.0f * b + 4.0f * c - d + t * (3.0f * (b - c) + d - a)));
}
