#pragma once

enum class CostType { Free, Star, Gem, ResCoin, Crown };

namespace GameFlowManager {

/// Takes diamonds or revive coins from the player; everything else costs nothing. False when there are too few.
bool PayCost(CostType type, int count);

} // namespace GameFlowManager
