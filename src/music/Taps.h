#pragma once
#include "music/Analysis.h"
#include "music/AttackCurve.h"
#include "music/BeatTracker.h"
#include "music/SongPulse.h"

/// When a song's sound begins and ends, in seconds. Leaves out the silence before and after.
struct SoundRange {
    float from = 0, to = 0;
};

/// Returns when a listener would tap: on the beats and between them, more often where the music is busy, and in the
/// same places whenever a phrase repeats.
std::vector<Onset> ChooseTaps(const SongPulse& pulse, std::span<const Beat> beats, const AttackCurve& attacks,
                              SoundRange range);
