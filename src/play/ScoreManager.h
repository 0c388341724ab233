#pragma once
#include "core/Values.h"
#include "level/LevelRun.h"

/// What the player's ball adds to a run, and who hears of a run's numbers. The numbers themselves are those of
/// `GameScene::run.score`.
namespace ScoreManager {

/// The ball that the player has chosen helps in the run that begins, by the player's level of each of its buffs.
void UseBall(RunScore& score, LandingWidths& widths);

/// Sends the displays what is new since `told`.
void Tell(const RunScore& now, RunScore& told);

} // namespace ScoreManager
