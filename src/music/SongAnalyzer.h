#pragma once
#include "music/Analysis.h"
#include "music/BeatTracker.h"
#include "music/Segmenter.h"
#include "music/SongSound.h"

#include <optional>

struct JobStatus;

/// A frequency band to analyse, such as the drums. `start` and `end` count in steps of 21.5 Hz.
struct AnalysisBand {
    std::string name;
    int start = 0, end = 0;
    Analysis heard = {};
    FIELDS(name, start, end, heard)
};

/// Everything the analysis finds out about a song's rhythm.
struct SongAnalysis {
    int totalFrames = 0;
    Analysis all; ///< all frequencies together; its onsets are where a listener would tap
    BeatTracker beatTracker;
    std::vector<Change> changes;
    std::vector<AnalysisBand> bands; ///< the bands passed to `AnalyzeSong`
    FIELDS(totalFrames, all, beatTracker, changes, bands)
};

namespace SongAnalyzer {

inline constexpr int samplesPerFrame = 1470;
inline constexpr float frameSeconds = float(samplesPerFrame) / MonoStream::rate;

/// Returns the number of frames in a song with `rate` samples per second.
inline int TotalFrames(int64_t samples, int rate) {
    return int(double(samples) / (double(rate) / MonoStream::rate)) / samplesPerFrame;
}

/// Analyses the whole song and the given bands. Returns nullopt if the job was cancelled.
std::optional<SongAnalysis> AnalyzeSong(const SongSound& song, JobStatus& status, std::vector<AnalysisBand> bands = {});

} // namespace SongAnalyzer
