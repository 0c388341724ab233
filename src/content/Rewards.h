#pragma once
#include "data/Reward.h"

/// Getting and paying. What is booked here is saved together, before anything of it is shown.
///
///     Rewards::Give({Reward::Diamonds, 50});
///     if (!Rewards::Pay(Reward::ReviveCoins, 1)) return;
namespace Rewards {

void Give(const Reward& reward);
/// What comes in quick succession: it counts at once, and is saved with everything else within a second.
void Collect(Reward::Kind kind, int count);

/// False when there are too few, and nothing is taken.
bool Pay(Reward::Kind kind, int count);
/// Pays for something and gives it, or does neither.
bool Buy(const Reward& thing, int price);
/// How many of something that is counted the player has.
int Count(Reward::Kind kind);

} // namespace Rewards
