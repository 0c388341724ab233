#pragma once
#include "music/Analysis.h"
#include "music/BeatTracker.h"
#include "music/Segmenter.h"
#include "music/SongSound.h"

#include <optional>

struct JobSide;

/// A part of what is heard, such as the drums alone: from one place in the spectrum to before another, 21.5 Hz each.
struct AnalysisBand {
    std::string name;
    int start = 0, end = 0;
    Analysis heard = {};
    FIELDS(name, start, end, heard)
};

/// What there is to know of a song's rhythm.
struct SongAnalysis {
    int totalFrames = 0;
    Analysis all;
    BeatTracker beatTracker;
    std::vector<Change> changes;
    std::vector<AnalysisBand> bands; ///< those that were asked for
    FIELDS(totalFrames, all, beatTracker, changes, bands)
};

namespace SongAnalyzer {

inline constexpr int frameSpacing = 1470; ///< samples from frame to frame
inline constexpr float frameLength = float(frameSpacing) / MonoStream::rate;

/// Of a song that has so many samples a second.
inline int TotalFrames(int64_t samples, int rate) {
    return int(double(samples) / (double(rate) / MonoStream::rate)) / frameSpacing;
}

/// Listens to the whole song, and to these parts of it by themselves. Nothing when it was told to stop.
std::optional<SongAnalysis> AnalyzeSong(const SongSound& song, JobSide& side, std::vector<AnalysisBand> bands = {});

} // namespace SongAnalyzer
