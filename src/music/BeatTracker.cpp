#include "music/BeatTracker.h"

#include "music/Curve.h"
#include "music/SongAnalyzer.h"
#include "music/SongPulse.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <numeric>

namespace {

constexpr size_t tempoCount = 120;
constexpr float shortestBeat = 0.3f, longestBeat = 1, usualBeat = 0.52f; ///< seconds between two beats
constexpr float windowSeconds = 10, windowStepSeconds = 2, maxShiftSeconds = 9;

using Ratings = std::array<float, tempoCount>; ///< for each tempo, how well it fits

/// Returns the seconds between two beats. Tempo 0 is the fastest.
float BeatLength(size_t tempo) {
    return shortestBeat * std::pow(longestBeat / shortestBeat, float(tempo) / (tempoCount - 1));
}

/// Returns how similar a part of the song is to itself when shifted by 0, 1, 2 … steps.
std::vector<float> SelfSimilarity(std::span<const float> stretch, size_t lags) {
    std::vector<float> similarity(std::min(lags, stretch.size()));
    for (size_t lag = 0; lag < similarity.size(); ++lag) {
        const float sum = std::inner_product(stretch.begin() + long(lag), stretch.end(), stretch.begin(), 0.0f);
        similarity[lag] = std::max(sum, 0.0f) / (1 - 0.7f * float(lag) / float(stretch.size()));
    }
    const float whole = similarity.empty() ? 0 : similarity[0] + 1e-9f;
    for (float& value : similarity) value /= whole;
    return similarity;
}

/// Rates each tempo by how similar the song is to itself half a beat, one beat and two beats later, and above all one
/// or two bars later. Both curves come from `SelfSimilarity`.
Ratings RateTempi(std::span<const float> similarity, std::span<const float> drumSimilarity, float step) {
    Ratings fits{};
    for (size_t tempo = 0; tempo < tempoCount; ++tempo) {
        const float length = BeatLength(tempo);
        const auto valueAfter = [&](std::span<const float> curve, float beats) {
            const float lag = length * beats / step;
            return lag + 1 < float(curve.size()) ? Curve::At(curve, lag) : 0;
        };
        const auto after = [&](float beats) { return valueAfter(similarity, beats); };
        const auto drumsAfter = [&](float beats) { return valueAfter(drumSimilarity, beats); };
        const float duple = after(2) + 1.5f * after(4) + after(8), triple = 1.8f * after(3) + 1.35f * after(6);
        fits[tempo] = 0.5f * after(0.5f) + after(1) + std::max(duple, triple);

        // If the song repeats itself better after thirds of a beat, or its drums after one and a half beats, the tempo
        // is wrong. For example, its beats may be half bars in 3/4 time, or quarter notes in 6/8 time.
        const float thirds = std::max(after(2 / 3.0f), after(4 / 3.0f)) - after(1);
        const float halves = drumsAfter(1.5f) - std::max({drumsAfter(1), drumsAfter(2), drumsAfter(4)});
        const float across = std::max(thirds, 0.0f) + std::max(halves, 0.0f), octaves = std::log2(length / usualBeat);
        fits[tempo] *= std::exp(-0.5f * octaves * octaves - 3 * across);
    }
    const float best = std::max(std::ranges::max(fits), 1e-9f);
    for (float& fit : fits) fit /= best;
    return fits;
}

/// Ten seconds of the song, and how well each tempo fits there.
struct Window {
    std::vector<float> similarity; ///< see `SelfSimilarity`
    Ratings score;                 ///< for each tempo, the best total rating so far if this window has that tempo
    std::array<size_t, tempoCount> from{}; ///< for each tempo, the best tempo in the previous window
    size_t tempo = 0;                      ///< the tempo chosen for this window
};

/// Returns the exact length of a beat, measured over all windows with about this tempo. The tempi are 1% apart, which
/// is too coarse to stay on the beat.
float ExactLength(size_t tempo, const std::vector<Window>& windows, float step) {
    std::vector<float> similarity(windows.front().similarity.size());
    for (const auto& window : windows)
        if (window.tempo + 1 >= tempo && window.tempo <= tempo + 1)
            std::ranges::transform(similarity, window.similarity, similarity.begin(), std::plus());
    float most = -1, best = 0;
    for (int part = -12; part <= 12; ++part) {
        const float length = BeatLength(tempo) * (1 + 0.001f * float(part)), bar = 4 * length / step;
        float sum = 0;
        for (float lag = bar; lag + 1 < float(similarity.size()); lag += bar) sum += Curve::At(similarity, lag);
        if (sum > most) {
            most = sum;
            best = length;
        }
    }
    return best;
}

/// Returns the length of a beat in each window. Chooses tempi that fit well and seldom change. The list is empty if the
/// song is shorter than a window.
std::vector<float> BeatLengths(std::span<const float> accents, std::span<const float> lowStrokes, float step) {
    if (float(accents.size()) * step < windowSeconds) return {};
    std::vector<Window> windows;
    const auto size = size_t(windowSeconds / step);
    const auto aboveAverage = [&](std::span<const float> curve) {
        auto above = Curve::MovingAverage(curve, int(1 / step));
        std::ranges::transform(curve, above, above.begin(), std::minus());
        return above;
    };
    const auto beats = aboveAverage(accents), drums = aboveAverage(lowStrokes);
    for (size_t start = 0; start + size <= accents.size(); start += size_t(windowStepSeconds / step)) {
        const auto similarityOf = [&](const std::vector<float>& curve) {
            std::vector<float> stretch(size);
            for (size_t i = 0; i < size; ++i) {
                const float share = float(i) / float(size), fade = 0.5f - 0.5f * std::cos(6.2832f * share);
                stretch[i] = curve[start + i] * fade;
            }
            return SelfSimilarity(stretch, size_t(maxShiftSeconds / step));
        };
        Window next{.similarity = similarityOf(beats), .score = {}};
        next.score = RateTempi(next.similarity, similarityOf(drums), step);
        for (size_t to = 0; to < tempoCount && !windows.empty(); ++to) {
            const auto& before = windows.back().score;
            float best = -1;
            for (size_t tempo = 0; tempo < tempoCount; ++tempo) {
                const float turn =
                    std::abs(float(to) - float(tempo)) * std::log(longestBeat / shortestBeat) / (tempoCount - 1);
                const float score = before[tempo] - std::min(8 * turn, 2.5f);
                if (score > best) {
                    best = score;
                    next.from[to] = tempo;
                }
            }
            next.score[to] += best;
        }
        windows.push_back(std::move(next));
    }
    size_t tempo = size_t(std::ranges::max_element(windows.back().score) - windows.back().score.begin());
    for (size_t i = windows.size(); i-- > 0; tempo = windows[i].from[tempo]) windows[i].tempo = tempo;

    std::map<size_t, float> exact;
    std::vector<float> lengths;
    for (const auto& window : windows) {
        const auto [known, isNew] = exact.try_emplace(window.tempo);
        if (isNew) known->second = ExactLength(window.tempo, windows, step);
        lengths.push_back(known->second);
    }
    return lengths;
}

/// Which accents `FindBeats` counts: those on the beat, or also those at each quarter or third of it.
enum class Accents { OnBeat, AnyQuarter, AnyThird };

/// Returns the times of the most likely beats in seconds: strong accents at even intervals. Unless `counted` is OnBeat,
/// all of them may be off by the same fraction of a beat. `MoveOntoBeats` corrects that.
std::vector<float> FindBeats(const std::vector<float>& accents, const std::vector<float>& lengths, float step,
                             Accents counted = Accents::OnBeat) {
    if (lengths.empty()) return {};
    constexpr float evennessWeight = 1000;
    const auto lengthAt = [&](int i) {
        return Curve::At(lengths, (float(i) * step - windowSeconds / 2) / windowStepSeconds) / step;
    };
    const int count = int(accents.size());
    auto strong = accents;
    for (int i = 0; i < count && counted != Accents::OnBeat; ++i) {
        const auto beforeAndAfter = [&](float beats) {
            const float away = beats * lengthAt(i);
            return Curve::At(accents, float(i) - away) + Curve::At(accents, float(i) + away);
        };
        strong[size_t(i)] = counted == Accents::AnyThird ? 0.4f * accents[size_t(i)] + 0.3f * beforeAndAfter(1 / 3.0f)
                                                         : 0.4f * accents[size_t(i)] + 0.2f * beforeAndAfter(0.5f) +
                                                               0.1f * beforeAndAfter(0.25f);
    }
    std::vector<float> best(accents.size()),
        beatSteps(accents.size()); // for each step, the exact position of a beat there, at most half a step away
    std::vector<int> before(accents.size(), -1);
    for (int i = 0; i < count; ++i) {
        const float length = lengthAt(i);
        float most = 0;
        for (int j = std::max(0, i - int(1.5f * length)); j < i - int(0.6f * length); ++j) {
            const float late = std::abs(float(i) - beatSteps[size_t(j)] - length);
            const float off = std::max(late - 0.5f, 0.0f) / length,
                        score = best[size_t(j)] - evennessWeight * off * off;
            if (score > most) {
                most = score;
                before[size_t(i)] = j;
            }
        }
        best[size_t(i)] = strong[size_t(i)] + most;
        const int last = before[size_t(i)];
        const float due = last < 0 ? float(i) : beatSteps[size_t(last)] + length;
        beatSteps[size_t(i)] = std::clamp(due, float(i) - 0.5f, float(i) + 0.5f);
    }
    std::vector<float> beats;
    const auto end = std::max_element(best.end() - int(lengthAt(count - 1)), best.end());
    for (int i = int(end - best.begin()); i >= 0; i = before[size_t(i)])
        beats.push_back((beatSteps[size_t(i)] + 0.5f) * step);
    std::ranges::reverse(beats);

    // Continue the beats to the start and end of the song, where they may be too soft to hear.
    if (beats.size() < 2) return {};
    const float first = beats[1] - beats[0], last = beats.back() - beats[beats.size() - 2];
    while (beats.front() > first) beats.insert(beats.begin(), beats.front() - first);
    while (beats.back() + last < float(count) * step) beats.push_back(beats.back() + last);
    return beats;
}

/// Returns the curve's highest value near one point of each beat. `part` is that point, as a fraction of the beat.
std::vector<float> StrongestNear(const std::vector<float>& curve, const std::vector<float>& beats, float part) {
    constexpr size_t near = 3;
    std::vector<float> most(beats.size() - 1);
    for (size_t i = 0; i < most.size(); ++i) {
        const size_t middle = std::max(SongPulse::StepAt(std::lerp(beats[i], beats[i + 1], part)), near);
        if (middle + near < curve.size())
            most[i] = *std::max_element(curve.begin() + long(middle - near), curve.begin() + long(middle + near + 1));
    }
    return most;
}

float SumNear(const std::vector<float>& curve, const std::vector<float>& beats, float part) {
    const auto near = StrongestNear(curve, beats, part);
    return std::accumulate(near.begin(), near.end(), 1e-6f);
}

/// Returns true if the notes between beats are at thirds of a beat rather than halfway.
bool HasSwing(const SongPulse& pulse, const std::vector<float>& beats) {
    return SumNear(pulse.newSounds, beats, 1 / 3.0f) + SumNear(pulse.newSounds, beats, 2 / 3.0f) >
           2.5f * SumNear(pulse.newSounds, beats, 0.5f);
}

/// Compares the strokes at this part of each beat with those a beat and a bar earlier. Returns high values if they only
/// repeat after a bar.
std::vector<float> Variety(const SongPulse& pulse, const std::vector<float>& beats, float part) {
    constexpr size_t bar = 4;
    std::vector<float> variety(beats.size() - 1);
    for (const auto& octave : pulse.strokes) {
        const auto strokes = StrongestNear(octave, beats, part);
        for (size_t i = bar; i < strokes.size(); ++i)
            variety[i] += std::abs(strokes[i] - strokes[i - 1]) - std::abs(strokes[i] - strokes[i - bar]);
    }
    return variety;
}

/// Returns how strongly new sounds start at this part of each beat. Swung notes come just before the next beat, so
/// sounds two thirds of a beat later raise the value, and sounds one third later lower it.
std::vector<float> Lead(const SongPulse& pulse, const std::vector<float>& beats, float part) {
    auto lead = StrongestNear(pulse.newSounds, beats, part);
    const auto early = StrongestNear(pulse.newSounds, beats, part + 1 / 3.0f),
               late = StrongestNear(pulse.newSounds, beats, part + 2 / 3.0f);
    for (size_t i = 0; i < lead.size(); ++i) lead[i] += 2 * (std::min(lead[i], late[i]) - std::min(lead[i], early[i]));
    return lead;
}

/// Moves evenly spaced times onto the beats if they are a fraction of a beat too early. This fraction seldom changes
/// within a song, except with its tempo.
template <size_t parts>
std::vector<float> MoveOntoBeats(const SongPulse& pulse, const std::vector<float>& beats) {
    if (beats.size() < 2) return beats;
    constexpr int passageBeats = 32;
    constexpr float changeCost = 50, changeCostWithTempo = 3;
    // for each time and each part of a beat after it, how likely it is that the real beat is there
    std::vector<std::array<float, parts>> evidence(beats.size() - 1);
    const auto addEvidence = [&](auto heardAt, float weight) {
        std::array<std::vector<float>, parts> heard;
        for (size_t part = 0; part < parts; ++part)
            heard[part] = Curve::MovingAverage(heardAt(float(part) / parts), passageBeats);
        for (size_t i = 0; i < evidence.size(); ++i) {
            float sum = 1e-6f;
            for (const auto& curve : heard) sum += std::max(curve[i], 0.0f);
            for (size_t part = 0; part < parts; ++part)
                evidence[i][part] += weight * std::max(heard[part][i], 0.0f) / sum;
        }
    };
    // On the beat, more notes begin, drums and bass are louder, and above all the chords change. The beats of a bar
    // also differ from each other, while the notes between them are all alike.
    addEvidence([&](float part) { return StrongestNear(pulse.newSounds, beats, part); }, 1);
    addEvidence([&, lowStrokes = pulse.LowStrokes(2)](float part) { return StrongestNear(lowStrokes, beats, part); },
                2);
    addEvidence([&](float part) { return StrongestNear(pulse.chordChanges, beats, part); }, 3);
    addEvidence([&](float part) { return Variety(pulse, beats, part); }, 1);
    if (parts == 3) addEvidence([&](float part) { return Lead(pulse, beats, part); }, 2);

    std::vector<std::array<size_t, parts>> from;
    std::array<float, parts> score{};
    const auto best = [&] { return size_t(std::ranges::max_element(score) - score.begin()); };
    for (size_t i = 0; i < evidence.size(); ++i) {
        const float now = beats[i + 1] - beats[i], last = i > 3 ? beats[i - 3] - beats[i - 4] : now;
        const size_t other = best();
        const float turned = score[other] - (std::abs(now - last) > 0.06f * now ? changeCostWithTempo : changeCost);
        auto& before = from.emplace_back();
        for (size_t part = 0; part < parts; ++part) {
            before[part] = turned > score[part] ? other : part;
            score[part] = std::max(score[part], turned) + evidence[i][part];
        }
    }
    std::vector<float> moved;
    size_t part = best();
    if (part == 0) moved.push_back(beats.back());
    for (size_t i = evidence.size(); i-- > 0; part = from[i][part]) {
        const float length = beats[i + 1] - beats[i], time = beats[i] + length * float(part) / parts;
        if (moved.empty() || moved.back() - time > 0.6f * length) moved.push_back(time);
    }
    std::ranges::reverse(moved);
    return moved;
}

} // namespace

BeatTracker::BeatTracker(std::span<const float> flux, float frameSeconds) : frameLength(frameSeconds) {
    std::vector<float> rises(flux.begin(), flux.end());
    for (float& rise : rises) rise = std::max(rise, 0.0f);
    const auto accents = Curve::MovingAverage(Curve::Normalise(rises, int(6 / frameLength)), 3);
    SetBeats(FindBeats(accents, BeatLengths(accents, accents, frameLength), frameLength));
}

BeatTracker::BeatTracker(const SongPulse& pulse) : frameLength(SongAnalyzer::frameSeconds) {
    const auto accents = Curve::MovingAverage(pulse.accents, 3),
               lowStrokes = Curve::MovingAverage(pulse.LowStrokes(3), 3);
    const auto lengths = BeatLengths(accents, lowStrokes, SongPulse::step);
    const auto beats = FindBeats(accents, lengths, SongPulse::step);
    if (beats.empty()) return;
    const auto beatsBy = [&](Accents counted) { return FindBeats(accents, lengths, SongPulse::step, counted); };
    SetBeats(HasSwing(pulse, beats) ? MoveOntoBeats<3>(pulse, beatsBy(Accents::AnyThird))
                                    : MoveOntoBeats<4>(pulse, beatsBy(Accents::AnyQuarter)));
}

void BeatTracker::SetBeats(const std::vector<float>& times) {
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
    // Take the median length, so that a passage with a wrong tempo doesn't matter.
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

Beat BeatTracker::PreviousBeat(float index) const {
    if (found.empty()) return {};
    const auto next = std::ranges::lower_bound(found, index, {}, &Beat::index);
    return next == found.begin() ? found.front() : *(next - 1);
}

float BeatTracker::BeatProgress(float index) const {
    const int next = NextBeat(index).index, before = PreviousBeat(index).index;
    return next == before ? 0 : 1 - (float(next) - index) / float(next - before);
}

int BeatTracker::BeatPart(int index, float minFrames) const {
    if (found.empty()) return 0;
    const auto next = NextBeat(float(index)), before = PreviousBeat(float(index));
    const int left = next.index - index, whole = next.index - before.index;
    if (left == 0) return 1;
    if (before.length * 0.5f < minFrames) return 0;
    if (left == whole / 2) return 2;
    if (before.length * 0.25f < minFrames) return 0;
    return left == whole / 4 || left == whole / 2 + whole / 4 ? 4 : 0;
}
