#pragma once
#include "music/Analysis.h"
#include "music/AttackCurve.h"
#include "music/BeatTracker.h"
#include "music/SongPulse.h"

/// When a song sounds, in seconds; silence at both ends of a recording is none of it.
struct Sounding {
    float from = 0, to = 0;
};

/// The moments at which a listener would tap: on the beats and between them, as many as the music is busy, and the same
/// ones where it repeats itself.
std::vector<Onset> ChooseTaps(const SongPulse& pulse, std::span<const Beat> beats, const AttackCurve& attacks,
                              Sounding sounding);
