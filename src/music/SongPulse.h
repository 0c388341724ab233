#pragma once
#include "music/SongSound.h"
#include "music/Spectrum.h"

#include <algorithm>
#include <array>
#include <span>
#include <vector>

/// Measures a song in steps of about a hundredth of a second: how strongly new sounds start, and how loud each tone is.
/// `BeatTracker` uses this to find the beats, and `SongForm` to find the parts that repeat.
class SongPulse {
public:
    static constexpr int hop = 490;                              ///< samples per step
    static constexpr float step = float(hop) / MonoStream::rate; ///< seconds

    static size_t StepAt(float seconds) { return size_t(std::max(0.0f, seconds / step)); }

    SongPulse();
    void Add(std::span<const float> samples);

    /// Call this after adding the whole song. `gain` is the factor by which a quiet recording is made louder.
    void Finish(float gain);

    std::vector<float> newSounds;    ///< how strongly new sounds start in each step
    std::vector<float> chordChanges; ///< how much the harmony changes, compared with the changes around it
    std::vector<float> soundsPerSecond;
    std::vector<float> accents; ///< how much each step sounds like a beat

    std::array<std::vector<float>, 10> strokes; ///< loudness of new sounds, for each octave from the lowest

    /// Returns the strokes of the lowest octaves, mostly drums and bass. The higher octaves hardly count, unless
    /// the lowest are silent.
    std::vector<float> LowStrokes(size_t octaves) const;

    /// The loudness of the twelve tones, each across all octaves, then the loudness of each octave.
    using Timbre = std::array<float, 21>;
    std::vector<Timbre> timbres;

private:
    struct Band {
        size_t first, end; ///< bins of the spectrum
        float pitch;       ///< octaves above the lowest frequency
    };
    static constexpr size_t window = 2048;

    float RiseAt(size_t step, size_t band) const;
    void FindStrokes();
    void FindNewSounds();
    void FindChords();
    void CountSounds();

    std::vector<Band> bands; ///< quarter tones, or wider if the spectrum can't separate them
    Spectrum spectrum{window, window / 2};
    std::vector<float> unread = std::vector<float>(window / 2);
    std::vector<float> levels; ///< loudness of all bands, step by step
};
