#include "music/AttackCurve.h"

#include "music/SongSound.h"

#include <algorithm>
#include <cmath>
#include <numeric>

void AttackCurve::Add(std::span<const float> samples) {
    unread.insert(unread.end(), samples.begin(), samples.end());
    size_t at = 0;
    for (; at + window <= unread.size(); at += hop) AddWindow(std::span(unread).subspan(at, window));
    unread.erase(unread.begin(), unread.begin() + long(at));
}

void AttackCurve::AddWindow(std::span<const float> samples) {
    // The square root keeps loud sounds from hiding soft ones.
    std::ranges::transform(spectrum.GetSpectrum(samples), current.begin() + 1,
                           [](float size) { return std::sqrt(size); });
    // A ringing tone wavers between neighbouring frequencies. That isn't a new sound.
    float rise = 0;
    for (size_t i = 1; i + 1 < current.size(); ++i)
        rise += std::max(current[i] - std::max({previous[i - 1], previous[i], previous[i + 1]}), 0.0f);
    std::swap(current, previous);
    rises.push_back(rise);
}

Attack AttackCurve::SteepestRise(float from, float to) const {
    // Each rise compares two windows, so its time is halfway between them.
    constexpr float step = float(hop) / MonoStream::rate, middle = float(window - hop) / 2 / MonoStream::rate;
    const auto at = [&](float time) {
        return rises.begin() + std::clamp(long((time - middle) / step), 0l, long(rises.size()));
    };
    const auto timeOf = [&](auto rise) { return float(rise - rises.begin()) * step + middle; };

    const auto first = at(from), last = at(to + step);
    if (first == last) return {.time = from};
    const auto steepest = std::max_element(first, last);

    // A strummed chord begins with its first string.
    constexpr float strumSeconds = 0.027f;
    const float time = timeOf(std::find_if(std::max(first, at(timeOf(steepest) - strumSeconds)), steepest,
                                           [&](float rise) { return rise > *steepest / 3; }));

    constexpr float aroundSeconds = 0.2f;
    const auto left = at(time - aroundSeconds), right = at(time + aroundSeconds);
    const float average = std::accumulate(left, right, 0.0f) / float(right - left);
    return {.time = time, .clarity = average > 0 ? *steepest / average : 0};
}
