#pragma once
#include "level/RunScore.h"

/// What a run is worth for how far it went, beside the diamonds that lay on its road.
namespace RunPay {

/// 1 to 3, by the share of the song that was played.
int GradeOf(float progress);

/// The share that a short song is of a usual one.
float WorthOf(float songSeconds);

/// Who leaves a song early earns less in his time than who plays on to its end.
int DiamondsFor(const RunScore& score, float progress, float songSeconds);

} // namespace RunPay
