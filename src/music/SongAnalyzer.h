#pragma once
#include "music/Analysis.h"
#include "music/BeatTracker.h"
#include "music/Segmenter.h"
#include "music/SongSound.h"

#include <optional>

struct JobSide;

/// What there is to know of a song's rhythm.
struct SongAnalysis {
    int totalFrames = 0;
    Analysis all;
    BeatTracker beatTracker;
    std::vector<Change> changes;
    FIELDS(totalFrames, all, beatTracker, changes)
};

namespace SongAnalyzer {

inline constexpr int frameSpacing = 1470; ///< samples from frame to frame
inline constexpr float frameLength = float(frameSpacing) / MonoStream::rate;

/// Of a song that has so many samples a second.
inline int TotalFrames(int64_t samples, int rate) {
    return int(double(samples) / (double(rate) / MonoStream::rate)) / frameSpacing;
}

/// Listens to the whole song. Nothing when it was told to stop.
std::optional<SongAnalysis> AnalyzeSong(const SongSound& song, JobSide& side);

} // namespace SongAnalyzer
