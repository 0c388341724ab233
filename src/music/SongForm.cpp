#include "music/SongForm.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

/// Each beat is split into this many parts, so that comparing beats compares their rhythm too.
constexpr size_t parts = 4;

/// The sound of one beat: the loudness of each tone in each part.
using Sound = std::array<float, parts * std::tuple_size_v<SongPulse::Timbre>>;

std::vector<Sound> SoundsOf(const SongPulse& pulse, std::span<const float> beats) {
    std::vector<Sound> sounds(beats.size() - 1);
    for (size_t beat = 0; beat < sounds.size(); ++beat) {
        const auto stepAt = [&](size_t part) {
            const float time = std::lerp(beats[beat], beats[beat + 1], float(part) / parts);
            return std::min(SongPulse::StepAt(time), pulse.timbres.size());
        };
        auto value = sounds[beat].begin();
        for (size_t part = 0; part < parts; ++part)
            for (size_t tone = 0; tone < std::tuple_size_v<SongPulse::Timbre>; ++tone, ++value) {
                const size_t from = stepAt(part), to = stepAt(part + 1);
                for (size_t step = from; step < to; ++step) *value += pulse.timbres[step][tone] / float(to - from);
            }
    }
    return sounds;
}

/// Removes the sound that all beats have in common, and makes them equally loud.
void Normalise(std::vector<Sound>& sounds) {
    Sound average{};
    for (const auto& sound : sounds)
        for (size_t i = 0; i < average.size(); ++i) average[i] += sound[i] / float(sounds.size());
    for (auto& sound : sounds) {
        for (size_t i = 0; i < average.size(); ++i) sound[i] -= average[i];
        const float size = std::sqrt(std::inner_product(sound.begin(), sound.end(), sound.begin(), 1e-9f));
        for (float& value : sound) value /= size;
    }
}

float Similarity(const Sound& one, const Sound& other) {
    return std::inner_product(one.begin(), one.end(), other.begin(), 0.0f);
}

/// Returns the number of beats after which the song resembles itself most.
size_t BeatsPerBar(const std::vector<Sound>& sounds) {
    size_t bar = 4;
    float most = 0;
    for (const size_t beats : {4, 3, 5, 6, 7}) {
        float sum = beats == 4 ? 0.02f * float(sounds.size()) : 0; // most songs have four beats in a bar
        for (size_t i = beats; i < sounds.size(); ++i) sum += Similarity(sounds[i], sounds[i - beats]);
        if (sum > most) {
            most = sum;
            bar = beats;
        }
    }
    return bar;
}

} // namespace

std::vector<size_t> SongForm::Phrases(const SongPulse& pulse, std::span<const float> beats) {
    if (beats.size() < 2) return {};
    auto sounds = SoundsOf(pulse, beats);
    Normalise(sounds);

    std::vector<std::vector<float>> similarity(sounds.size()); // similarity of each beat to all earlier beats
    for (size_t beat = 0; beat < sounds.size(); ++beat)
        for (size_t other = 0; other < beat; ++other)
            similarity[beat].push_back(Similarity(sounds[beat], sounds[other]));

    constexpr float minSimilarity = 0.6f;
    // Only compare beats that are at least a bar apart. Otherwise each beat of a long tone would count as a repeat of
    // the one before.
    const size_t bar = BeatsPerBar(sounds);
    std::vector<size_t> phrases;
    size_t next = 0;
    for (size_t beat = 0; beat < sounds.size(); ++beat) {
        float best = minSimilarity;
        size_t phrase = next;
        for (size_t other = 0; other + bar <= beat; ++other) {
            float sum = similarity[beat][other], count = 1; // also compares the beats before and after
            if (other > 0) {
                sum += similarity[beat - 1][other - 1];
                ++count;
            }
            if (beat + 1 < sounds.size()) {
                sum += similarity[beat + 1][other + 1];
                ++count;
            }
            if (sum / count > best) {
                best = sum / count;
                phrase = phrases[other];
            }
        }
        if (phrase == next) ++next;
        phrases.push_back(phrase);
    }
    return phrases;
}
