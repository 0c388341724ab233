/*
 * Turns the loudness of a band into its changes, a smooth curve, a list of onsets and a running
 * average. The constructor does it all in a fixed order: FindOnsets needs `flux`, and FindAverage
 * needs the finished smooth curve. RankOnsets is a separate step on a list of onsets.
 */
#include "music/Analysis.h"

#include "music/Curve.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float thresholdMultiplier = 1.9f;
constexpr int thresholdFrames = 6;
constexpr int smoothingPasses = 9, smoothingFrames = 10;
constexpr int lonelyFrames = 25; ///< an onset this far from its neighbours stands out

/// Returns the change that a peak must exceed to count as an onset. It depends on the average change around the frame.
float OnsetThreshold(std::span<const float> flux, int index) {
    const int first = std::max(index - thresholdFrames, 0),
              last = std::min(index + thresholdFrames, int(flux.size()) - 1);
    float sum = 0;
    // FindOnsets asks only about frames with a neighbour on both sides, so `last` is always
    // greater than `first` and the division below is by at least 1.
    for (int i = first; i <= last; ++i) sum += std::abs(flux[size_t(i)]);
    // A quotient of 10 gives a threshold of 19. Quiet parts still need a change above 3, and loud
    // ones never need more than 70.
    return std::clamp(sum / float(last - first) * thresholdMultiplier, 3.0f, 70.0f);
}

/// The last two valleys (or peaks) of a curve, and the straight line through them.
struct TurningPoints {
    int previous = 0, last = 0;

    float At(int index, std::span<const float> curve) const {
        const float from = curve[size_t(previous)], to = curve[size_t(last)];
        // With 4 at frame 10 and 8 at frame 20, frame 15 gets 6. Frames outside the two points
        // continue the line. The points must differ, or this divides by zero.
        return from + (to - from) / float(last - previous) * float(index - previous);
    }
};

} // namespace

Analysis::Analysis(std::vector<float> loudness) : magnitude(std::move(loudness)), flux(magnitude.size()) {
    // The first frame has none before it, so its flux stays 0.
    for (size_t i = 1; i < magnitude.size(); ++i) flux[i] = magnitude[i] - magnitude[i - 1];
    magnitudeSmooth = magnitude;
    for (int i = 0; i < smoothingPasses; ++i) Curve::Smooth(magnitudeSmooth, smoothingFrames);
    FindOnsets();
    FindAverage();
}

std::optional<Onset> Analysis::OnsetAt(int index) const {
    // The binary search relies on the order by frame in which FindOnsets adds the onsets.
    const auto found = std::ranges::lower_bound(onsets, index, {}, &Onset::index);
    return found != onsets.end() && found->index == index ? std::optional(*found) : std::nullopt;
}

void Analysis::FindOnsets() {
    for (int i = 1; i + 1 < int(flux.size()); ++i) {
        const float change = flux[size_t(i)];
        // Both comparisons are strict, so two equal changes side by side give no onset.
        if (change > flux[size_t(i) - 1] && change > flux[size_t(i) + 1] && change > OnsetThreshold(flux, i))
            onsets.push_back({.index = i, .strength = change});
    }
}

void Analysis::FindAverage() {
    const std::span<const float> smooth = magnitudeSmooth;
    magnitudeAvg.resize(smooth.size());
    TurningPoints valleys, peaks;
    int known = 0;

    // After each new valley or peak, the average is known up to the turning point before it.
    const auto addTurningPoint = [&](TurningPoints& own, const TurningPoints& other, int index) {
        // Both pairs start at frame 0, so the first valley and the first peak each draw their line
        // from there.
        own = {own.last, index};
        if (other.previous == other.last) return;
        // With a valley at 10, a peak at 20 and a valley at 30, the peak fills frames 0 to 9 and
        // the second valley fills 10 to 19.
        for (int i = own.previous; i < other.last; ++i)
            magnitudeAvg[size_t(i)] = (valleys.At(i, smooth) + peaks.At(i, smooth)) * 0.5f;
        known = other.last;
    };
    for (int i = 1; i + 1 < int(smooth.size()); ++i) {
        const float here = smooth[size_t(i)], before = smooth[size_t(i) - 1], after = smooth[size_t(i) + 1];
        if (here < before && here < after) addTurningPoint(valleys, peaks, i);
        if (here > before && here > after) addTurningPoint(peaks, valleys, i);
    }
    // No later turning point closes the end of the song, so it keeps the last known average. A
    // curve without both a valley and a peak keeps an average of 0.
    if (known > 0) std::fill(magnitudeAvg.begin() + known, magnitudeAvg.end(), magnitudeAvg[size_t(known) - 1]);
}

void RankOnsets(std::span<Onset> onsets) {
    for (size_t i = 0; i < onsets.size(); ++i) {
        auto& onset = onsets[i];
        // Goes from far to near, so the nearest distance that passes decides: distance 5 gives
        // rank 1, and distance 1 overwrites it with rank 5.
        for (size_t distance = 5; distance > 0; --distance) {
            if (i <= distance || i + distance >= onsets.size()) continue;
            const auto &before = onsets[i - distance], &after = onsets[i + distance];
            const bool isStrongest = onset > before && onset > after;
            // An onset at frame 100 is alone with neighbours at 70 and 130, but not with one at
            // 75.
            const bool isAlone = before.index < onset.index - lonelyFrames && after.index > onset.index + lonelyFrames;
            if (isStrongest || isAlone) onset.rank = 6 - int(distance);
        }
    }
}
