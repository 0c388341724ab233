#pragma once

enum class CostType { Free, Star, Gem, ResCoin, Crown };

namespace GameFlowManager {

/// Takes diamonds or revive coins from the player; everything else costs nothing. False when there are too few.
bool PayCost(CostType type, int count);
/// Tells how many new stars the next reward takes, and what it is.
void ShowStarTask();
/// Gives the rewards for which the player has collected enough new stars.
void UpdateStarTask();

} // namespace GameFlowManager
