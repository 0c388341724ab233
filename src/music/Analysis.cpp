#include "music/Analysis.h"

#include "music/Curve.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float thresholdMultiplier = 1.9f;
constexpr int thresholdWindow = 6;
constexpr int smoothings = 9, smoothWidth = 10;
constexpr int rankWindow = 25;

/// Returns the change that a peak must exceed to count as an onset. It follows the average change around the frame.
float OnsetThreshold(std::span<const float> flux, int index) {
    const int first = std::max(index - thresholdWindow, 0),
              last = std::min(index + thresholdWindow, int(flux.size()) - 1);
    float sum = 0;
    for (int i = first; i <= last; ++i) sum += std::abs(flux[size_t(i)]);
    return std::clamp(sum / float(last - first) * thresholdMultiplier, 3.0f, 70.0f);
}

/// The last two valleys (or peaks) of a curve, and the straight line through them.
struct Turns {
    int previous = 0, last = 0;

    float At(int index, std::span<const float> curve) const {
        const float from = curve[size_t(previous)], to = curve[size_t(last)];
        return from + (to - from) / float(last - previous) * float(index - previous);
    }
};

} // namespace

Analysis::Analysis(std::vector<float> loudness) : magnitude(std::move(loudness)), flux(magnitude.size()) {
    for (size_t i = 1; i < magnitude.size(); ++i) flux[i] = magnitude[i] - magnitude[i - 1];
    magnitudeSmooth = magnitude;
    for (int i = 0; i < smoothings; ++i) Curve::Smooth(magnitudeSmooth, smoothWidth);
    FindOnsets();
    FindMiddle();
}

std::optional<Onset> Analysis::GetOnset(int index) const {
    const auto found = std::ranges::lower_bound(onsets, index, {}, &Onset::index);
    return found != onsets.end() && found->index == index ? std::optional(*found) : std::nullopt;
}

void Analysis::FindOnsets() {
    for (int i = 1; i + 1 < int(flux.size()); ++i) {
        const float change = flux[size_t(i)];
        if (change > flux[size_t(i) - 1] && change > flux[size_t(i) + 1] && change > OnsetThreshold(flux, i))
            onsets.push_back({.index = i, .strength = change});
    }
}

void Analysis::FindMiddle() {
    const std::span<const float> swell = magnitudeSmooth;
    magnitudeAvg.resize(swell.size());
    Turns valleys, peaks;
    int known = 0;

    // A new valley completes the line of valleys up to the last peak, and a new peak the line of peaks up to the last
    // valley.
    const auto take = [&](Turns& own, const Turns& other, int index) {
        own = {own.last, index};
        if (other.previous == other.last) return;
        for (int i = own.previous; i < other.last; ++i)
            magnitudeAvg[size_t(i)] = (valleys.At(i, swell) + peaks.At(i, swell)) * 0.5f;
        known = other.last;
    };
    for (int i = 1; i + 1 < int(swell.size()); ++i) {
        const float here = swell[size_t(i)], before = swell[size_t(i) - 1], after = swell[size_t(i) + 1];
        if (here < before && here < after) take(valleys, peaks, i);
        if (here > before && here > after) take(peaks, valleys, i);
    }
    if (known > 0) std::fill(magnitudeAvg.begin() + known, magnitudeAvg.end(), magnitudeAvg[size_t(known) - 1]);
}

void RankOnsets(std::span<Onset> onsets) {
    for (size_t i = 0; i < onsets.size(); ++i) {
        auto& onset = onsets[i];
        for (size_t distance = 5; distance > 0; --distance) {
            if (i <= distance || i + distance >= onsets.size()) continue;
            const auto &before = onsets[i - distance], &after = onsets[i + distance];
            const bool louder = onset > before && onset > after;
            const bool alone = before.index < onset.index - rankWindow && after.index > onset.index + rankWindow;
            if (louder || alone) onset.rank = 6 - int(distance);
        }
    }
}
