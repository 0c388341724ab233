#pragma once
#include "data/Reward.h"

/// Gives rewards to the player and takes payments. `Give` and `Buy` save all their changes together. The other
/// functions leave that to the store, which saves within a second.
///
///     Rewards::Give({Reward::Diamonds, 50});
///     if (!Rewards::Pay(Reward::ReviveCoins, 1)) return;
namespace Rewards {

void Give(const Reward& reward);
/// Adds an amount without saving it at once. Use this for amounts that come in quick succession. Ignores snowflakes
/// outside the festival.
void Collect(Reward::Kind kind, int count);

/// Returns false and takes nothing if the player doesn't have enough.
bool Pay(Reward::Kind kind, int count);
/// Takes the diamonds and gives the item, or returns false and does neither.
bool Buy(const Reward& item, int price);

} // namespace Rewards
