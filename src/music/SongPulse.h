#pragma once
#include "music/SongSound.h"
#include "music/Spectrum.h"

#include <algorithm>
#include <array>
#include <span>
#include <vector>

/// How a song moves from step to step, a hundredth of a second each: what begins, and what it sounds like. By that its
/// beats are found, and where it repeats itself.
class SongPulse {
public:
    static constexpr int hop = 490;
    static constexpr float step = float(hop) / MonoStream::rate; ///< seconds

    static size_t StepAt(float seconds) { return size_t(std::max(0.0f, seconds / step)); }

    SongPulse();
    void Add(std::span<const float> samples);

    /// After the whole song. A quiet recording is heard so many times louder.
    void Hear(float louder);

    std::vector<float> all;     ///< how much begins
    std::vector<float> chords;  ///< how much the harmony changes, against the changes around it
    std::vector<float> busy;    ///< how many sounds begin in a second around it
    std::vector<float> accents; ///< how much each step calls for a beat

    std::array<std::vector<float>, 10> strokes; ///< how loud what begins is, octave by octave from the lowest

    /// The same in the lowest octaves alone: drums, for the most part, and the bass. Where there are none, the others.
    std::vector<float> Thump(size_t octaves) const;

    /// How loud each of the twelve tones is in all octaves, and then each octave.
    using Colour = std::array<float, 21>;
    std::vector<Colour> colours;

private:
    struct Band {
        size_t first, end; ///< bins of the spectrum
        float pitch;       ///< in octaves above the lowest
    };
    static constexpr size_t window = 2048;

    float RiseAt(size_t step, size_t band) const;
    void FindStrokes();
    void FindBeginnings();
    void FindChords();
    void FindBusy();

    std::vector<Band> bands; ///< quarter tones, as far as they can be told apart
    Spectrum spectrum{window, window / 2};
    std::vector<float> waiting = std::vector<float>(window / 2);
    std::vector<float> levels; ///< of all bands at all steps
};
