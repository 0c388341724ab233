#pragma once
#include "music/FourierTransform.h"

#include <span>
#include <vector>

/// How steeply a song's sound rises, every few milliseconds: says when exactly an attack happens.
class AttackCurve {
public:
    void Add(std::span<const float> samples);

    /// The steepest rise between two times in seconds; the middle of them where nothing rises.
    float Steepest(float from, float to) const;

    static constexpr int window = 512, hop = 128;

    std::vector<float> rises;

private:
    void Take(std::span<const float> samples);

    FourierTransform transform{window};
    std::vector<float> waiting;
    std::vector<float> spectrum = std::vector<float>(window), before = std::vector<float>(window / 2 - 1);
};
