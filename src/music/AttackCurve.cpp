#include "music/AttackCurve.h"

#include "music/SongSound.h"

#include <algorithm>
#include <cmath>
#include <numeric>

void AttackCurve::Add(std::span<const float> samples) {
    waiting.insert(waiting.end(), samples.begin(), samples.end());
    size_t at = 0;
    for (; at + window <= waiting.size(); at += hop) Take(std::span(waiting).subspan(at, window));
    waiting.erase(waiting.begin(), waiting.begin() + long(at));
}

void AttackCurve::Take(std::span<const float> samples) {
    // The root keeps loud sounds from hiding soft ones, much as the ear does.
    std::ranges::transform(spectrum.GetSpectrum(samples), now.begin() + 1, [](float size) { return std::sqrt(size); });
    // A ringing tone wavers between neighbouring frequencies. That isn't a new sound.
    float rise = 0;
    for (size_t i = 1; i + 1 < now.size(); ++i)
        rise += std::max(now[i] - std::max({before[i - 1], before[i], before[i + 1]}), 0.0f);
    std::swap(now, before);
    rises.push_back(rise);
}

Attack AttackCurve::Steepest(float from, float to) const {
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
    constexpr float strum = 0.027f;
    const float time = timeOf(std::find_if(std::max(first, at(timeOf(steepest) - strum)), steepest,
                                           [&](float rise) { return rise > *steepest / 3; }));

    constexpr float around = 0.2f;
    const auto left = at(time - around), right = at(time + around);
    const float usual = std::accumulate(left, right, 0.0f) / float(right - left);
    return {.time = time, .clear = usual > 0 ? *steepest / usual : 0};
}
