#include "music/AttackCurve.h"

#include "music/SongSound.h"
#include "music/SpectrumUtil.h"

#include <array>
#include <cmath>
#include <numbers>

namespace {

const auto bell = [] {
    std::array<float, AttackCurve::window> values;
    for (size_t i = 0; i < values.size(); ++i)
        values[i] = 0.5f - 0.5f * std::cos(2 * std::numbers::pi_v<float> * (float(i) + 0.5f) / float(values.size()));
    return values;
}();

} // namespace

void AttackCurve::Add(std::span<const float> samples) {
    waiting.insert(waiting.end(), samples.begin(), samples.end());
    size_t at = 0;
    for (; at + window <= waiting.size(); at += hop) Take(std::span(waiting).subspan(at, window));
    waiting.erase(waiting.begin(), waiting.begin() + long(at));
}

void AttackCurve::Take(std::span<const float> samples) {
    for (size_t i = 0; i < window; ++i) spectrum[i] = samples[i] * bell[i];
    transform.RealFFT(spectrum);
    float rise = 0;
    for (size_t i = 0; i < before.size(); ++i) {
        const float power = spectrum[2 + 2 * i] * spectrum[2 + 2 * i] + spectrum[3 + 2 * i] * spectrum[3 + 2 * i];
        const float loudness = std::sqrt(std::sqrt(power));
        rise += std::max(loudness - before[i], 0.0f);
        before[i] = loudness;
    }
    rises.push_back(rise);
}

float AttackCurve::Steepest(float from, float to) const {
    // A rise belongs to the middle of the two windows that it parts.
    constexpr float seconds = float(hop) / MonoStream::rate, middle = float(window - hop) / 2 / MonoStream::rate;
    const int first = std::max(int(std::ceil((from - middle) / seconds)), 0);
    const int last = std::min(int((to - middle) / seconds), int(rises.size()) - 1);
    int best = -1;
    for (int i = first; i <= last; ++i)
        if (rises[size_t(i)] > (best < 0 ? 0 : rises[size_t(best)])) best = i;
    return best < 0 ? (from + to) / 2 : float(best) * seconds + middle;
}
