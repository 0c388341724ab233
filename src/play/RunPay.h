#pragma once
#include "level/RunScore.h"

/// Works out how many diamonds a run pays, on top of those collected on the road.
namespace RunPay {

/// Returns the grade of the pay, 1 to 3, for how much of the song was played.
int GradeOf(float progress);

/// Returns how much a song counts, from 0 to 1. Songs of less than 80 seconds don't count fully.
float WorthOf(float songSeconds);

/// Returns the pay. Leaving a song early never pays better per minute than playing it to the end.
int DiamondsFor(const RunScore& score, float progress, float songSeconds);

} // namespace RunPay
