#pragma once
#include "core/Values.h"
#include "data/WeaponTable.h"

/// Which ball is offered next, and how trials end. Where there is none the answer is -1.
namespace GameFlowManager {

int GetUnlockWeaponId();           ///< the newest that the shop sells and the player does not own
int GetNextUnlockWeaponId(int id); ///< the next one behind it that is locked and has a buff
int GetTryWeaponId();              ///< the one that is lent

/// What the shop's surprise can bring: pages count from 1. An empty page says so to the player.
std::vector<WeaponData*> GetNotUnlockItem(int page);
int GetRandomUnlockId(int page); ///< the ball's id

/// The player takes this ball, and whoever shows one hears of it.
void SelectWeapon(int id);
/// A ball that was only lent goes back.
void TryWeaponOver();

/// Once a day the lent ball is offered at home.
bool NeedShowTryWeaponTipsWnd();
STORED(Calendar::Moment, LastPopTryWeaponTime, Calendar::Moment());

/// Once a day the shop's tab has a dot while there is something to buy; opening the shop ends it.
bool InShopWeaponRedPointAppear();
STORED(Calendar::Moment, ShopWeaponRedPointTime, Calendar::Moment());

} // namespace GameFlowManager
