#pragma once

/// Rewards players for their stars: first with endless runs, then a ball, then a world. After that, StarBall takes
/// over.
namespace StarTask {

constexpr int ball = 4013; ///< reward of the second task

/// Returns true while stars can still earn a reward, including a ball from `StarBall`.
bool HasRewards();
/// Returns how many stars players need for this ball, or 0 if it isn't a reward of the star tasks.
int StarsFor(int id);
/// Shows how many stars the next reward takes, and what it is. Gives a ball that is already earned.
void ShowNext();
/// Gives the rewards for which the player has enough stars.
void GiveEarned();

} // namespace StarTask
