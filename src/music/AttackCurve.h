#pragma once
#include "music/Spectrum.h"

#include <span>
#include <vector>

struct Attack {
    float time = 0;    ///< seconds
    float clarity = 0; ///< steepness compared with the sound around it; about 1 if nothing begins there
};

/// Measures every few milliseconds how steeply a song's sound rises, to find out exactly when a note begins.
class AttackCurve {
public:
    void Add(std::span<const float> samples);

    /// Returns the steepest rise between `from` and `to`, both in seconds. A strummed chord counts from its first
    /// string.
    Attack SteepestRise(float from, float to) const;

    static constexpr int window = 512, hop = 128; ///< samples

private:
    void AddWindow(std::span<const float> samples);

    Spectrum spectrum{window, window / 2};
    std::vector<float> unread;
    /// The last two spectra. Each has an extra zero at either end, so that every frequency has two neighbours.
    std::vector<float> previous = std::vector<float>(window / 2 + 1), current = previous;
    std::vector<float> rises;
};
