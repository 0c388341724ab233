#include "music/SongForm.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

constexpr size_t parts = 4; ///< parts of a beat that are compared, so that its rhythm counts too

/// The sound of one beat: the loudness of each tone in each part.
using Sound = std::array<float, parts * std::tuple_size_v<SongPulse::Colour>>;

std::vector<Sound> SoundsOf(const SongPulse& pulse, std::span<const float> beats) {
    std::vector<Sound> sounds(beats.size() - 1);
    for (size_t beat = 0; beat < sounds.size(); ++beat) {
        const auto stepAt = [&](size_t part) {
            const float time = std::lerp(beats[beat], beats[beat + 1], float(part) / parts);
            return std::min(SongPulse::StepAt(time), pulse.colours.size());
        };
        auto value = sounds[beat].begin();
        for (size_t part = 0; part < parts; ++part)
            for (size_t tone = 0; tone < std::tuple_size_v<SongPulse::Colour>; ++tone, ++value) {
                const size_t from = stepAt(part), to = stepAt(part + 1);
                for (size_t step = from; step < to; ++step) *value += pulse.colours[step][tone] / float(to - from);
            }
    }
    return sounds;
}

/// Removes what sounds all the time, and makes all beats equally loud.
void Compare(std::vector<Sound>& sounds) {
    Sound usual{};
    for (const auto& sound : sounds)
        for (size_t i = 0; i < usual.size(); ++i) usual[i] += sound[i] / float(sounds.size());
    for (auto& sound : sounds) {
        for (size_t i = 0; i < usual.size(); ++i) sound[i] -= usual[i];
        const float size = std::sqrt(std::inner_product(sound.begin(), sound.end(), sound.begin(), 1e-9f));
        for (float& value : sound) value /= size;
    }
}

float Likeness(const Sound& one, const Sound& other) {
    return std::inner_product(one.begin(), one.end(), other.begin(), 0.0f);
}

/// Returns the number of beats after which the song resembles itself most.
size_t BarOf(const std::vector<Sound>& sounds) {
    size_t bar = 4;
    float most = 0;
    for (const size_t beats : {4, 3, 5, 6, 7}) {
        float sum = beats == 4 ? 0.02f * float(sounds.size()) : 0; // most songs have four beats in a bar
        for (size_t i = beats; i < sounds.size(); ++i) sum += Likeness(sounds[i], sounds[i - beats]);
        if (sum > most) most = sum, bar = beats;
    }
    return bar;
}

} // namespace

std::vector<size_t> SongForm::Phrases(const SongPulse& pulse, std::span<const float> beats) {
    if (beats.size() < 2) return {};
    auto sounds = SoundsOf(pulse, beats);
    Compare(sounds);

    std::vector<std::vector<float>> alike(sounds.size()); // similarity of each beat to those before it
    for (size_t beat = 0; beat < sounds.size(); ++beat)
        for (size_t other = 0; other < beat; ++other) alike[beat].push_back(Likeness(sounds[beat], sounds[other]));

    constexpr float same = 0.6f;
    const size_t bar =
        BarOf(sounds); // a long tone isn't a phrase of one beat, so only compare beats that are at least a bar apart
    std::vector<size_t> phrases;
    size_t next = 0;
    for (size_t beat = 0; beat < sounds.size(); ++beat) {
        float best = same;
        size_t phrase = next;
        for (size_t other = 0; other + bar <= beat; ++other) {
            float sum = alike[beat][other], count = 1; // including the neighbours
            if (other > 0) sum += alike[beat - 1][other - 1], ++count;
            if (beat + 1 < sounds.size()) sum += alike[beat + 1][other + 1], ++count;
            if (sum / count > best) best = sum / count, phrase = phrases[other];
        }
        next += phrase == next;
        phrases.push_back(phrase);
    }
    return phrases;
}
