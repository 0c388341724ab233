#pragma once
#include "engine/base/Fields.h"

#include <compare>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// A moment at which something in the song begins. Onsets compare by strength, also with numbers; a missing one is the
/// weakest.
struct Onset {
    int index = 0; ///< its frame
    float strength = 0;
    int rank = 0;   ///< how much it stands out: 5 above both neighbours, 1 above the fifth ones, 0 above none
    float time = 0; ///< of the attack itself, in seconds; frames are too coarse to tap to
    int place = -1; ///< in its phrase, the same each time the phrase returns; below 0 in none

    FIELDS(index, strength, rank, time, place)

    std::partial_ordering operator<=>(const Onset& other) const { return strength <=> other.strength; }
    std::partial_ordering operator<=>(float other) const { return strength <=> other; }
    bool operator==(const Onset& other) const { return strength == other.strength; }
    bool operator==(float other) const { return strength == other; }
};

/// One frequency band of a song from frame to frame: how loud, how it changes, where sounds begin.
struct Analysis {
    std::vector<float> magnitude;
    std::vector<float> flux;            ///< magnitude minus the one before
    std::vector<float> magnitudeSmooth; ///< the song's slow swell
    std::vector<float> magnitudeAvg;    ///< midway between the swell's valleys and peaks
    std::vector<Onset> onsets;          ///< in order
    FIELDS(magnitude, flux, magnitudeSmooth, magnitudeAvg, onsets)

    Analysis() = default;
    explicit Analysis(std::vector<float> magnitude);

    std::optional<Onset> GetOnset(int index) const;

private:
    void FindOnsets();
    void FindMiddle();
};

/// Says how much each onset stands out among the five before and after it.
void RankOnsets(std::span<Onset> onsets);
