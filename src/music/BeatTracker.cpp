#include "music/BeatTracker.h"

#include "music/Curve.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>

// Beats are followed frame by frame at a period that is estimated anew all the time. Estimates count in quarter frames.
namespace {

constexpr int windowLength = 310, estimateInterval = 20, stretch = 4;
constexpr int lags = 600, shortestPeriod = 45, longestPeriod = 90, combEnd = 180, phases = 100;

/// The lag at which a song repeats itself best. Short ones are no beat: there every sound resembles itself.
int BestLag(const std::array<float, lags>& likeness) {
    return int(std::max_element(likeness.begin() + 40, likeness.begin() + 595) - likeness.begin());
}

/// How much a signal resembles itself later on, at every lag; 1 is the best of them.
std::array<float, lags> Autocorrelation(std::span<const float> signal) {
    std::array<float, lags> likeness{};
    const int count = int(signal.size());
    for (int i = 0; i < count; ++i)
        for (int lag = 0; lag < std::min(lags, count - i); ++lag)
            likeness[size_t(lag)] += signal[size_t(i)] * signal[size_t(i + lag)];
    for (int lag = 0; lag < lags; ++lag) likeness[size_t(lag)] /= float(count - lag);

    if (const float best = likeness[size_t(BestLag(likeness))]; best > 0)
        for (auto& value : likeness) value /= best;
    return likeness;
}

/// How well beats of each period fit: the mean likeness at all their multiples.
std::array<float, combEnd> CombScores(const std::array<float, lags>& likeness) {
    std::array<float, combEnd> scores{};
    for (int lag = shortestPeriod; lag < combEnd; ++lag) {
        int teeth = 0;
        for (int tooth = lag; tooth < lags; tooth += lag, ++teeth) scores[size_t(lag)] += likeness[size_t(tooth)];
        scores[size_t(lag)] /= float(teeth);
    }
    return scores;
}

/// The same beat at double or half the speed, within bounds.
int Fold(int lag, int low, int high) {
    while (lag < low) lag *= 2;
    while (lag > high) lag /= 2;
    return lag;
}

class Tracker {
public:
    Tracker(float frameLength, std::vector<Beat>& beats) : frameLength(frameLength), beats(beats) {}

    void TrackBeat(std::span<const float> flux, int frame) {
        if (frame > windowLength && frame % estimateInterval == 0)
            EstimateTempo(flux.subspan(size_t(frame + 1 - windowLength), windowLength));
        if (period <= 5) return;
        if (phase > float(period)) {
            phase -= float(period);
            AddBeat(frame - windowLength + 5, float(period) / stretch);
        }
        phase += stretch;
    }

    void AddBeat(int index, float length) {
        beats.push_back({.length = length, .bpm = 0, .index = index});
        const size_t intervals = std::min<size_t>(beats.size() - 1, 11);
        const float mean =
            intervals ? float(index - beats[beats.size() - 1 - intervals].index) / float(intervals) : length;
        const int bpm = std::clamp(int(std::lrint(60 / (mean * frameLength))), 0, int(tempi.size()) - 1);
        ++tempi[size_t(bpm)];
        const auto most = std::ranges::max_element(tempi);
        beats.back().bpm = float(most - tempi.begin());
        if (*most > 20)
            for (int& count : tempi) count = std::max(count - 10, 0);
    }

private:
    void EstimateTempo(std::span<const float> window) {
        std::vector<float> signal(window.begin(), window.end());
        for (int i = 0; i < 2; ++i) Curve::Smooth(signal, 4);
        signal = Curve::StretchArray(std::span(signal).subspan(5, signal.size() - 10), stretch);

        Vote(PeakLags(signal));
        FollowPhase(signal);
    }

    /// The lags at which the song repeats itself.
    std::vector<int> PeakLags(std::span<const float> signal) const {
        const auto likeness = Autocorrelation(signal);
        const auto comb = CombScores(likeness);

        std::vector<int> peaks;
        const float threshold = votes[size_t(period)] < 7 ? 0.25f : 0.425f;
        for (int lag = 1; lag < lags - 5; ++lag) {
            const size_t folded = size_t(Fold(lag, shortestPeriod, combEnd - 1));
            const float fit = std::max({comb[folded / 2], comb[folded], 0.0f});
            const float here = likeness[size_t(lag)];
            if (here > likeness[size_t(lag) + 1] && here > likeness[size_t(lag) - 1] && here * fit > threshold)
                peaks.push_back(lag);
        }
        const int bestLag = BestLag(likeness);
        const auto repeats = [&](int lag) { return lag < lags && likeness[size_t(lag)] > 0.75f; };
        if (peaks.empty() && (repeats(bestLag / 2) || repeats(2 * bestLag))) peaks.push_back(bestLag);
        if (peaks.empty() && period <= 5) {
            const auto best = std::max_element(comb.begin() + shortestPeriod, comb.end() - 1);
            peaks.push_back(Fold(int(best - comb.begin()), longestPeriod, longestPeriod));
        }
        return peaks;
    }

    void Vote(const std::vector<int>& peaks) {
        int before = 0;
        for (const int lag : peaks) {
            if (lag - before >= 4) ++votes[size_t(Fold(lag - before, shortestPeriod, longestPeriod))];
            before = lag;
        }
        const auto most = std::max_element(votes.begin() + 1, votes.end());
        period = int(most - votes.begin());
        if (*most > 15)
            for (int& vote : votes) vote = std::clamp(vote - 7, 0, 7);
    }

    /// Moves the beats a little towards where the song is loudest.
    void FollowPhase(std::span<const float> signal) {
        std::array<float, phases> scores{};
        const int count = int(signal.size());
        for (int offset = 0; offset < phases; ++offset) {
            for (int i = offset; i < count; i += period) scores[size_t(offset)] += signal[size_t(i)];
            scores[size_t(offset)] /= float((count - offset) / period);
        }
        size_t best = 0;
        for (size_t i = 1; i + 1 < phases; ++i)
            if (scores[i] > std::max({scores[best], scores[i - 1], scores[i + 1]})) best = i;

        const float gap = float(period - int(best) % period) - phase;
        const bool nearerBackwards = std::abs(gap) > float(period) * 0.5f;
        if (std::abs(gap) > 2) phase += (gap > 0) != nearerBackwards ? 2 : -2;
    }

    const float frameLength;
    std::vector<Beat>& beats;
    int period = 0;  ///< quarter frames
    float phase = 0; ///< quarter frames since the last beat
    std::array<int, longestPeriod + 1> votes{};
    std::array<int, 200> tempi{};
};

/// The mean, since single lengths are rounded and a song's ends may be far from its first and last beat.
float MeanLength(std::span<const Beat> beats) {
    return float(beats.back().index - beats.front().index) / float(beats.size() - 1);
}

void FillStart(std::vector<Beat>& beats) {
    if (beats.size() < 10) return;
    // The first beats still seek their place.
    beats.erase(beats.begin(), beats.begin() + long(std::min<size_t>(beats.size() / 4, 12)));
    const float length = MeanLength(std::span(beats).first(std::min<size_t>(beats.size(), 20)));
    std::vector<Beat> missing;
    for (float at = float(beats.front().index) - length; at > 0; at -= length)
        missing.push_back({.length = length, .bpm = beats.back().bpm, .index = int(std::lrint(at))});
    beats.insert(beats.begin(), missing.rbegin(), missing.rend());
}

void FillEnd(std::vector<Beat>& beats, Tracker& tracker, int frames) {
    if (beats.size() < 40) return;
    const float length = MeanLength(std::span(beats).last(30));
    const float last = float(beats.back().index);
    for (int i = 1; last + length * float(i) < float(frames); ++i)
        tracker.AddBeat(int(std::lrint(last + length * float(i))), length);
}

} // namespace

BeatTracker::BeatTracker(std::span<const float> flux, float frameLength) : frameLength(frameLength) {
    Tracker tracker(frameLength, found);
    for (int frame = 0; frame < int(flux.size()); ++frame) tracker.TrackBeat(flux, frame);
    FillStart(found);
    FillEnd(found, tracker, int(flux.size()));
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
