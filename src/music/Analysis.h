#pragma once
#include "engine/base/Fields.h"

#include <compare>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// A moment when a sound begins. Onsets are compared by strength, with each other or with a number.
struct Onset {
    int index = 0; ///< frame number
    float strength = 0;
    int rank = 0;   ///< how much it stands out, 0 to 5; 5 means stronger than both neighbours, or far from them
    float time = 0; ///< seconds into the song, more exact than `index`
    int place = -1; ///< id of its place in a phrase, the same whenever the phrase repeats; -1 if unknown

    FIELDS(index, strength, rank, time, place)

    std::partial_ordering operator<=>(const Onset& other) const { return strength <=> other.strength; }
    std::partial_ordering operator<=>(float other) const { return strength <=> other; }
    bool operator==(const Onset& other) const { return strength == other.strength; }
    bool operator==(float other) const { return strength == other; }
};

/// One frequency band of a song, frame by frame: how loud it is, how that changes, and where sounds begin.
struct Analysis {
    std::vector<float> magnitude;
    std::vector<float> flux;            ///< change of magnitude since the previous frame
    std::vector<float> magnitudeSmooth; ///< magnitude without its quick changes
    std::vector<float> magnitudeAvg;    ///< midway between the valleys and peaks of magnitudeSmooth
    std::vector<Onset> onsets;          ///< sorted by frame
    FIELDS(magnitude, flux, magnitudeSmooth, magnitudeAvg, onsets)

    Analysis() = default;
    explicit Analysis(std::vector<float> magnitude);

    std::optional<Onset> OnsetAt(int index) const;

private:
    void FindOnsets();
    void FindAverage();
};

/// Sets the rank of each onset by comparing it with the five before and the five after it.
void RankOnsets(std::span<Onset> onsets);
