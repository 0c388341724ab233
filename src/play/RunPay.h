#pragma once
#include "level/RunScore.h"

/// Works out the pay for a run, on top of the diamonds collected on the road.
namespace RunPay {

/// Returns the grade of the pay, 1 to 3, for how much of the song was played.
int GradeOf(float progress);

/// Returns how much a song is worth: 1, or less if it is short.
float WorthOf(float songSeconds);

/// Returns the pay. Leaving a song early never pays better per minute than playing it to the end.
int DiamondsFor(const RunScore& score, float progress, float songSeconds);

} // namespace RunPay
