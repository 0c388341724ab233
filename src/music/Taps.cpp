#include "music/Taps.h"

#include "music/SongAnalyzer.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float softStrength = 3;
constexpr float closest = 0.15f; ///< two landings, in seconds: faster than that they are one blur

Onset Soft(float time) {
    return {.index = int(time / SongAnalyzer::frameLength) + 1, .strength = softStrength, .rank = 0, .time = time};
}

/// Frames are too coarse to tap to. And where nothing new begins, the sound has only wavered.
void MoveToAttacks(std::vector<Onset>& onsets, const AttackCurve& attacks) {
    float last = -1;
    std::erase_if(onsets, [&](Onset& onset) {
        const float time = float(onset.index) * SongAnalyzer::frameLength;
        const auto attack = attacks.Steepest(time - 0.055f, time + 0.015f);
        if (attack.clear < 2 || attack.time <= last) return true;
        onset.time = last = attack.time;
        return false;
    });
}

/// Of a roll or a flourish the strongest strokes remain.
void KeepApart(std::vector<Onset>& onsets) {
    std::vector<Onset> kept;
    std::ranges::sort(onsets, std::greater(), &Onset::strength);
    for (const auto& onset : onsets)
        if (std::ranges::none_of(kept, [&](const Onset& other) { return std::abs(other.time - onset.time) < closest; }))
            kept.push_back(onset);
    std::ranges::sort(kept, {}, &Onset::time);
    onsets = std::move(kept);
}

/// On the beat soft attacks count too, or a groove would have holes.
void AddSoftBeats(std::vector<Onset>& onsets, const std::vector<Beat>& beats, const AttackCurve& attacks) {
    constexpr float near = 0.05f, slow = 0.6f;
    std::vector<Onset> soft;
    const auto listen = [&](float time) {
        const auto attack = attacks.Steepest(time - near, time + near);
        const auto next = std::ranges::lower_bound(onsets, attack.time - closest, {}, &Onset::time);
        if (attack.clear > 5 && (next == onsets.end() || next->time > attack.time + closest))
            soft.push_back(Soft(attack.time));
    };
    for (const auto& beat : beats) {
        const float time = float(beat.index) * SongAnalyzer::frameLength,
                    length = beat.length * SongAnalyzer::frameLength;
        listen(time);
        if (length > slow) listen(time + length / 2); // the song may well run at twice the speed
    }
    onsets.insert(onsets.end(), soft.begin(), soft.end());
    std::ranges::sort(onsets, {}, &Onset::time);
}

/// Speech, rain or a long held chord: the road goes on, with whatever begins most clearly.
void BridgeGaps(std::vector<Onset>& onsets, const AttackCurve& attacks, float soundEnd) {
    constexpr float longest = 2, shortest = 0.5f;
    std::vector<Onset> bridged;
    float last = 0;
    const auto reach = [&](float next) {
        while (next - last > longest) {
            const float from = last + shortest, to = std::min(last + longest, next - shortest);
            const auto attack = attacks.Steepest(from, to);
            last = attack.clear > 0 ? attack.time : to; // silence stays as empty as a hop is long
            bridged.push_back(Soft(last));
        }
    };
    for (const auto& onset : onsets) {
        reach(onset.time);
        bridged.push_back(onset);
        last = onset.time;
    }
    reach(soundEnd);
    onsets = std::move(bridged);
}

} // namespace

void ChooseTaps(std::vector<Onset>& onsets, const std::vector<Beat>& beats, const AttackCurve& attacks,
                float soundEnd) {
    MoveToAttacks(onsets, attacks);
    KeepApart(onsets);
    AddSoftBeats(onsets, beats, attacks);
    BridgeGaps(onsets, attacks, soundEnd);
}
