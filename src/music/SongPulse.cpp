/*
 * Turns a recording into curves with one value per step, such as accents, new sounds, timbres and
 * chord changes. `Add` takes samples in pieces of any size and appends one row of band levels per
 * step to `levels`. `Finish` comes once, after the last `Add`. It derives the curves in a fixed
 * order, as later ones build on earlier ones, and then empties `levels`.
 */
#include "music/SongPulse.h"

#include "music/Curve.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

constexpr float lowestHertz = 30, highestHertz = 17000, bandOctaves = 1 / 24.0f;
constexpr size_t tones = 12;
constexpr int passageSteps = int(6 / SongPulse::step);

} // namespace

// Pitch counts octaves above 30 Hz. Low bands can be narrower than one bin, at 30 Hz only 0.9 Hz,
// so a band that gets no bin of its own is dropped. Starting at the previous `end` keeps a bin
// from counting twice.
SongPulse::SongPulse() {
    const auto binAt = [](float pitch) {
        return size_t(std::lrint(lowestHertz * std::exp2(pitch) * float(window) / MonoStream::rate));
    };
    size_t end = 0;
    for (float pitch = 0; lowestHertz * std::exp2(pitch) < highestHertz; pitch += bandOctaves) {
        const size_t first = std::max(end, binAt(pitch));
        end = binAt(pitch + bandOctaves);
        if (end > first) bands.push_back({first, end, pitch});
    }
}

void SongPulse::Add(std::span<const float> samples) {
    unread.insert(unread.end(), samples.begin(), samples.end());
    size_t at = 0;
    for (; at + window <= unread.size(); at += hop) {
        const auto bins = spectrum.GetSpectrum(std::span(unread).subspan(at, window)); // without bin 0
        // Bin 1 is at index 0, so a band with `first` 5 and `end` 8 adds up indices 4 to 6.
        for (const auto& band : bands)
            levels.push_back(std::accumulate(&bins[band.first - 1], &bins[band.end - 1], 0.0f));
    }
    // Keep the samples from the start of the next window on; they wait for the next `Add`.
    unread.erase(unread.begin(), unread.begin() + long(at));
}

void SongPulse::Finish(float gain) {
    // Strokes are measured on the raw levels, so this must come before the logarithm and the gain.
    FindStrokes();
    // The ear judges loudness on a logarithmic scale.
    for (float& level : levels) level = std::log10(1 + 45 * gain * level);
    FindNewSounds();
    CountSounds();
    FindChords();
    levels = {};

    constexpr float loudest = 6, chordWeight = 3, lowStrokeWeight = 0.25f;
    accents = Curve::Normalise(accents, passageSteps);
    const auto lowStrokes = Curve::Normalise(LowStrokes(3), passageSteps);
    // An accent of 2 with low strokes of 1 and a chord change of 1.5 becomes 2 + 0.25 + 1.5 =
    // 3.75.
    for (size_t i = 0; i < accents.size(); ++i)
        accents[i] = std::min(
            accents[i] + lowStrokeWeight * lowStrokes[i] + chordWeight * std::max(chordChanges[i] - 1, 0.0f), loudest);
}

// Compares with two steps earlier, so `at` must be at least 2. A fall counts as 0.
float SongPulse::RiseAt(size_t at, size_t band) const {
    const size_t count = bands.size();
    const float *now = &levels[at * count], *before = now - 2 * count;
    // A sliding or wavering tone moves into the neighbouring band. That isn't a new sound.
    const float usual =
        std::max({before[band > 0 ? band - 1 : 0], before[band], before[std::min(band + 1, count - 1)]});
    return std::max(now[band] - usual, 0.0f);
}

void SongPulse::FindStrokes() {
    const size_t count = bands.size(), steps = levels.size() / count;
    for (auto& octave : strokes) octave.resize(steps);
    // The whole part of the pitch is the octave, so pitch 3.4 adds to `strokes[3]`. Pitches reach
    // 9.1, which needs ten octaves.
    for (size_t i = 2; i < steps; ++i)
        for (size_t band = 0; band < count; ++band) strokes[size_t(bands[band].pitch)][i] += RiseAt(i, band);
}

// The lowest `octaves` count fully and the others 5%. With 3, that is 30 to 240 Hz.
std::vector<float> SongPulse::LowStrokes(size_t octaves) const {
    constexpr float above = 0.05f;
    std::vector<float> lowStrokes(newSounds.size());
    for (size_t octave = 0; octave < strokes.size(); ++octave)
        for (size_t i = 0; i < lowStrokes.size(); ++i)
            lowStrokes[i] += strokes[octave][i] * (octave < octaves ? 1 : above);
    return lowStrokes;
}

void SongPulse::FindNewSounds() {
    constexpr float drumsBegin = 7, drumWeight = 2;
    const size_t count = bands.size(), steps = levels.size() / count;
    newSounds.resize(steps), accents.resize(steps);
    for (size_t i = 2; i < steps; ++i) {
        for (size_t band = 0; band < count; ++band) {
            const float rise = RiseAt(i, band);
            newSounds[i] += rise;
            // Pitch 7 is 3840 Hz. Rises above it count double here, but not in `newSounds`.
            accents[i] += bands[band].pitch > drumsBegin ? drumWeight * rise : rise;
        }
    }
}

void SongPulse::CountSounds() {
    constexpr float clear = 6;
    constexpr int around = int(4 / step);
    soundsPerSecond.resize(newSounds.size());
    for (size_t i = 2; i + 2 < newSounds.size(); ++i) {
        const float* at = &newSounds[i];
        // Only a clear peak among its four neighbours counts. Each adds `1 / step`, so eight peaks
        // within four seconds average to 2 per second.
        if (at[0] > clear && at[0] > std::max({at[-2], at[-1], at[1], at[2]})) soundsPerSecond[i] = 1 / step;
    }
    soundsPerSecond = Curve::MovingAverage(Curve::MovingAverage(soundsPerSecond, around), around);
}

void SongPulse::FindChords() {
    const size_t count = bands.size(), steps = levels.size() / count;
    timbres.resize(steps);
    for (size_t i = 0; i < steps; ++i)
        for (size_t band = 0; band < count; ++band) {
            const float pitch = bands[band].pitch, level = levels[i * count + band];
            // The first twelve values fold all octaves together, the rest hold the loudness by
            // octave. Pitch 1.5 adds to tone 6 and to index 13.
            timbres[i][size_t(std::lrint(pitch * tones)) % tones] += level;
            timbres[i][tones + std::min(size_t(pitch), std::tuple_size_v<Timbre> - tones - 1)] += level;
        }

    // Find tones that are louder after a step than before it. If all tones get louder together, that doesn't count.
    constexpr int around = int(0.2f / step);
    std::array<std::vector<float>, tones> smooth;
    for (size_t tone = 0; tone < tones; ++tone) {
        for (const auto& timbre : timbres) smooth[tone].push_back(timbre[tone]);
        smooth[tone] = Curve::MovingAverage(smooth[tone], around);
    }
    chordChanges.resize(steps);
    for (size_t i = around / 2; i + around / 2 < steps; ++i) {
        std::array<float, tones> more;
        for (size_t tone = 0; tone < tones; ++tone)
            more[tone] = smooth[tone][i + around / 2] - smooth[tone][i - around / 2];
        const float average = std::accumulate(more.begin(), more.end(), 0.0f) / tones;
        // If all tones rise by 2, nothing is left. If one rises by 12 and the others stay, the
        // average is 1 and the change 11.
        for (const float tone : more) chordChanges[i] += std::max(tone - average, 0.0f);
    }
    chordChanges = Curve::Normalise(chordChanges, passageSteps);
}
