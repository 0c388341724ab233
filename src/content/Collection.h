#pragma once
#include "core/Values.h"
#include "data/WeaponTable.h"

/// The player's balls: which one is offered next, and how trials end. Where there is none the answer is -1.
namespace Collection {

int NewestLocked();             ///< that the shop sells
int NextLockedWithBuff(int id); ///< the next one behind it

/// What the shop's surprise can bring: pages count from 1. An empty page says so to the player.
std::vector<WeaponData*> Surprises(int page);
int DrawSurprise(int page);

/// A ball that was only lent goes back.
void EndTrial();
int Lent();
/// Once a day the lent ball is offered at home.
bool OffersTrial();
STORED(Calendar::Moment, trialOfferedAt, "LastPopTryWeaponTime", Calendar::Moment());

/// Once a day the shop's tab has a dot while there is something to buy; opening the shop ends it.
bool HasShopDot();
STORED(Calendar::Moment, shopSeenAt, "ShopWeaponRedPointTime", Calendar::Moment());

} // namespace Collection
