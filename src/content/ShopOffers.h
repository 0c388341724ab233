#pragma once
#include "core/Values.h"
#include "data/WeaponTable.h"

/// Which balls players are offered in the shop, at home and as gifts, and where a dot marks something new. What the
/// player owns and wears is in Collection.h.
///
///     shopTag->SetActive(ShopOffers::HasShopDot());
namespace ShopOffers {

// These functions return the id of a ball, or -1 if there is none.

int NewestForSale();            ///< the newest ball that the player can pay for, or a random one if none is new
int NextLockedWithBuff(int id); ///< the next locked ball with a buff after this one

/// Surprise balls: the player pays first and then sees which ball it is.
constexpr int surprisePrice = 500;
std::vector<WeaponData*> Surprises(int page); ///< balls that players can get as a surprise; pages count from 1
int DrawSurprise(int page);                   ///< also shows a hint if no ball is left
int BuySurprise();                            ///< returns 0 if the player has too few diamonds

int LoanOffer();   ///< the ball that players can borrow at home
bool OffersLoan(); ///< true once a day while the player doesn't have the ball
STORED(Calendar::Moment, loanOfferedAt, "LastPopTryWeaponTime", Calendar::Moment());

/// True once the shop shows characters: after players find the first one on the road, or after the second star task.
bool ShowsCharacters();

/// Returns the ball to which the dot on the shop's tab leads: one that is free to take, or the newest one that the
/// player can pay for. After today's first visit to the shop, only a new player level brings the dot back.
int BallToMark();
inline Value<int> markedBall{-1}; ///< the ball to which the dot led last; its card has a dot, too
bool HasShopDot();
STORED(Calendar::Moment, shopSeenAt, "ShopWeaponRedPointTime", Calendar::Moment());
STORED(int, levelSeen, "ShopSeenLevel", 0); ///< player level at the last visit to the shop
STORED(bool, hasSeenOffers, "ShopVipRedPoint", false);
/// True once the player has opened the shop with the ball button in PrepareWnd.
STORED(bool, hasSeenBallButton, "InGameWeaponRedPointTime", false);
/// For each item: true once the player has opened the festival from its card.
STORED_BY_ID(bool, hasSeenFestivalWay, "EquipClicked", false);

} // namespace ShopOffers
