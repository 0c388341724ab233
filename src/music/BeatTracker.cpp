#include "music/BeatTracker.h"

#include "music/Curve.h"
#include "music/SongAnalyzer.h"
#include "music/SongPulse.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

namespace {

constexpr size_t tempi = 120;
constexpr float shortest = 0.3f, longest = 1, usualBeat = 0.52f; ///< beats, in seconds
constexpr float windowTime = 10, windowStep = 2, longestRepeat = 9;

using Fits = std::array<float, tempi>; ///< how well each length of a beat would do

float BeatLength(size_t tempo) { return shortest * std::pow(longest / shortest, float(tempo) / (tempi - 1)); }

/// How much a stretch of the song resembles itself after so many steps.
std::vector<float> Likeness(std::span<const float> stretch, size_t lags) {
    std::vector<float> likeness(std::min(lags, stretch.size()));
    for (size_t lag = 0; lag < likeness.size(); ++lag) {
        const float sum = std::inner_product(stretch.begin() + long(lag), stretch.end(), stretch.begin(), 0.0f);
        likeness[lag] = std::max(sum, 0.0f) / (1 - 0.7f * float(lag) / float(stretch.size()));
    }
    return likeness;
}

/// After a beat, its half and its double the song resembles itself, and most of all after a bar or two.
Fits FitsOf(std::span<const float> likeness, float step, float usual) {
    Fits fits{};
    for (size_t tempo = 0; tempo < tempi; ++tempo) {
        const float length = BeatLength(tempo);
        const auto after = [&](float beats) {
            const float lag = length * beats / step;
            return lag + 1 < float(likeness.size()) ? Curve::At(likeness, lag) : 0;
        };
        const float duple = after(2) + 1.5f * after(4) + after(8), triple = 1.8f * after(3) + 1.35f * after(6);
        fits[tempo] = 0.5f * after(0.5f) + after(1) + std::max(duple, triple);
        const float octaves = std::log2(length / usual);
        fits[tempo] *= std::exp(-0.4f * octaves * octaves);
    }
    const float best = std::max(std::ranges::max(fits), 1e-9f);
    for (float& fit : fits) fit /= best;
    return fits;
}

/// The length of a beat in each window: the best way through all of them that seldom leaps.
std::vector<float> Lengths(std::span<const float> pulse, float step, float usual) {
    struct Window {
        Fits score;
        std::array<size_t, tempi> from{};
    };
    std::vector<Window> windows;
    const auto size = size_t(windowTime / step);
    const auto passage = Curve::Around(pulse, int(1 / step));
    for (size_t start = 0; start + size <= pulse.size(); start += size_t(windowStep / step)) {
        std::vector<float> stretch(size);
        for (size_t i = 0; i < size; ++i) {
            const float share = float(i) / float(size), fade = 0.5f - 0.5f * std::cos(6.2832f * share);
            stretch[i] = (pulse[start + i] - passage[start + i]) * fade;
        }
        Window next{FitsOf(Likeness(stretch, size_t(longestRepeat / step)), step, usual)};
        for (size_t to = 0; to < tempi && !windows.empty(); ++to) {
            const auto& before = windows.back().score;
            float best = -1;
            for (size_t tempo = 0; tempo < tempi; ++tempo) {
                const float turn = std::abs(float(to) - float(tempo)) * std::log(longest / shortest) / (tempi - 1);
                const float score = before[tempo] - std::min(8 * turn, 1.2f);
                if (score > best) best = score, next.from[to] = tempo;
            }
            next.score[to] += best;
        }
        windows.push_back(next);
    }
    std::vector<float> lengths(windows.size());
    size_t tempo = size_t(std::ranges::max_element(windows.back().score) - windows.back().score.begin());
    for (size_t i = windows.size(); i-- > 0; tempo = windows[i].from[tempo]) lengths[i] = BeatLength(tempo);
    return lengths;
}

/// The best chain of beats, in seconds: strong ones at even distances.
std::vector<float> Chain(std::span<const float> pulse, float step, float usual = usualBeat) {
    if (float(pulse.size()) * step < windowTime) return {};
    constexpr float evenness = 3000;
    const auto strong = Curve::Around(pulse, 3), lengths = Lengths(strong, step, usual);
    const auto lengthAt = [&](int i) {
        return Curve::At(lengths, (float(i) * step - windowTime / 2) / windowStep) / step;
    };
    const int count = int(pulse.size());
    std::vector<float> best(pulse.size());
    std::vector<int> before(pulse.size(), -1);
    for (int i = 0; i < count; ++i) {
        const float length = lengthAt(i);
        float most = 0;
        for (int j = std::max(0, i - int(1.5f * length)); j < i - int(0.6f * length); ++j) {
            const float off = std::log(float(i - j) / length), score = best[size_t(j)] - evenness * off * off;
            if (score > most) most = score, before[size_t(i)] = j;
        }
        best[size_t(i)] = strong[size_t(i)] + most;
    }
    std::vector<float> beats;
    const auto end = std::max_element(best.end() - int(lengthAt(count - 1)), best.end());
    for (int i = int(end - best.begin()); i >= 0; i = before[size_t(i)]) beats.push_back((float(i) + 0.5f) * step);
    std::ranges::reverse(beats);

    // They go on where it is too soft to hear them.
    if (beats.size() < 2) return {};
    const float first = beats[1] - beats[0], last = beats.back() - beats[beats.size() - 2];
    while (beats.front() > first) beats.insert(beats.begin(), beats.front() - first);
    while (beats.back() + last < float(count) * step) beats.push_back(beats.back() + last);
    return beats;
}

/// The most of a curve near the same part of each beat, in all.
float Sum(const std::vector<float>& curve, const std::vector<float>& beats, float part) {
    constexpr size_t near = 3;
    float sum = 1e-6f;
    for (size_t i = 0; i + 1 < beats.size(); ++i) {
        const size_t middle = std::max(SongPulse::StepAt(std::lerp(beats[i], beats[i + 1], part)), near);
        if (middle + near < curve.size())
            sum += *std::max_element(curve.begin() + long(middle - near), curve.begin() + long(middle + near + 1));
    }
    return sum;
}

/// An even chain may still lie between the beats. By which part of their length must it move?
float Offset(const SongPulse& pulse, const std::vector<float>& beats) {
    const float half = Sum(pulse.all, beats, 0.5f);
    const float early = Sum(pulse.all, beats, 1 / 3.0f), late = Sum(pulse.all, beats, 2 / 3.0f);
    // A swung note leads to the next beat, not away from the last one.
    constexpr float heard = 0.1f; // of what begins on the beats; a bare drum has nothing between them
    if (early + late > 2.5f * half)
        return early > 1.2f * late && early > heard * Sum(pulse.all, beats, 0) ? 1 / 3.0f : 0;
    // On the beat more begins, in the bass too, and above all chords change there.
    const auto lean = [&](const std::vector<float>& curve) {
        return std::log(Sum(curve, beats, 0) / Sum(curve, beats, 0.5f));
    };
    return lean(pulse.all) + lean(pulse.bass) + 8 * lean(pulse.chords) < 0 ? 0.5f : 0;
}

} // namespace

BeatTracker::BeatTracker(std::span<const float> flux, float frameLength) : frameLength(frameLength) {
    std::vector<float> rises(flux.begin(), flux.end());
    for (float& rise : rises) rise = std::max(rise, 0.0f);
    Keep(Chain(Curve::Even(rises, int(6 / frameLength)), frameLength));
}

BeatTracker::BeatTracker(const SongPulse& pulse) : frameLength(SongAnalyzer::frameLength) {
    // In calm music a foot comes down more slowly.
    const float busy = std::accumulate(pulse.busy.begin(), pulse.busy.end(), 0.0f) / float(pulse.busy.size() + 1);
    const float usual = std::clamp(1.6f / std::max(busy, 1.0f), usualBeat, 0.6f);
    auto beats = Chain(pulse.accents, SongPulse::step, usual);
    if (const float offset = Offset(pulse, beats); offset > 0) {
        for (size_t i = 0; i + 1 < beats.size(); ++i) beats[i] = std::lerp(beats[i], beats[i + 1], offset);
        beats.pop_back();
    }
    Keep(beats);
}

void BeatTracker::Keep(const std::vector<float>& times) {
    for (size_t i = 0; i < times.size(); ++i) {
        const size_t from = i > 0 ? i - 1 : 0, to = std::min(i + 1, times.size() - 1);
        found.push_back({.length = (times[to] - times[from]) / float(std::max<size_t>(to - from, 1)) / frameLength,
                         .bpm = 0,
                         .index = int(times[i] / frameLength),
                         .time = times[i]});
    }
    const float bpm = std::round(Tempo());
    for (auto& beat : found) beat.bpm = bpm;
}

float BeatTracker::Tempo() const {
    if (found.size() < 2) return 0;
    // The usual one of all stretches: a passage that was counted differently does not matter.
    const size_t count = std::min<size_t>(found.size() - 1, 32);
    std::vector<int> lengths;
    for (size_t i = count; i < found.size(); ++i) lengths.push_back(found[i].index - found[i - count].index);
    const auto middle = lengths.begin() + long(lengths.size() / 2);
    std::ranges::nth_element(lengths, middle);
    return 60 * float(count) / (float(*middle) * frameLength);
}

Beat BeatTracker::NextBeat(float index) const {
    if (found.empty()) return {};
    const auto next = std::ranges::lower_bound(found, index, {}, &Beat::index);
    return next == found.end() ? found.back() : *next;
}

Beat BeatTracker::PrevBeat(float index) const {
    if (found.empty()) return {};
    const auto next = std::ranges::lower_bound(found, index, {}, &Beat::index);
    return next == found.begin() ? found.front() : *(next - 1);
}

float BeatTracker::BeatTimer(float index) const {
    const int next = NextBeat(index).index, before = PrevBeat(index).index;
    return next == before ? 0 : 1 - (float(next) - index) / float(next - before);
}

int BeatTracker::IsBeat(int index, float min) const {
    if (found.empty()) return 0;
    const auto next = NextBeat(float(index)), before = PrevBeat(float(index));
    const int left = next.index - index, whole = next.index - before.index;
    if (left == 0) return 1;
    if (before.length * 0.5f < min) return 0;
    if (left == whole / 2) return 2;
    if (before.length * 0.25f < min) return 0;
    return left == whole / 4 || left == whole / 2 + whole / 4 ? 4 : 0;
}
