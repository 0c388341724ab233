#pragma once
#include "music/Spectrum.h"

#include <span>
#include <vector>

struct Attack {
    float time = 0;  ///< in seconds
    float clear = 0; ///< how many times steeper than the sound around it; about 1 where nothing begins
};

/// How steeply a song's sound rises, every few milliseconds: says when exactly something begins.
class AttackCurve {
public:
    void Add(std::span<const float> samples);

    /// The steepest rise between two times in seconds.
    Attack Steepest(float from, float to) const;

    static constexpr int window = 512, hop = 128;

private:
    void Take(std::span<const float> samples);

    Spectrum spectrum{window, window / 2};
    std::vector<float> waiting;
    std::vector<float> before = std::vector<float>(window / 2 + 1), now = before; ///< with an empty place at both ends
    std::vector<float> rises;
};
