#pragma once
#include "music/Analysis.h"
#include "music/AttackCurve.h"
#include "music/BeatTracker.h"

/// Turns the onsets of the frames into moments at which a listener would tap, up to the end of the sound in seconds.
void ChooseTaps(std::vector<Onset>& onsets, const std::vector<Beat>& beats, const AttackCurve& attacks, float soundEnd);
