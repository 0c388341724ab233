#pragma once
#include "core/Values.h"
#include "data/Reward.h"
#include "data/Terms.h"
#include "data/WeaponTable.h"

/// What the player collects and shows on the road: balls, sets of blocks, ornaments. A `Reward` names one of them.
///
///     Collection::Use({.kind = Reward::Ball, .id = 4017});
///     if (!Collection::Buy(blocks)) Windows::GemNotEnoughWnd.Open(blocks);
namespace Collection {

/// One of them, and how the player stands to it.
struct Piece {
    Reward what;
    std::string name, info; ///< keys of texts
    std::string model;
    Terms terms;
    int watched = 0;              ///< videos, of those that make it the player's
    std::chrono::seconds left{0}; ///< that it is still lent
    bool isUnknown = false;       ///< it has to be found first
    bool isLimited = false;       ///< to the festival
    bool isOwned = false, isUsed = false, canImprove = false;
};
/// With an id that no table has it is nobody's and has no name.
Piece Of(const Reward& what);

Way WayTo(const Piece& piece);

/// As the shop shows them: what is in use, or else the first, then what is still to be had, then all others.
void Sort(std::vector<Piece>& pieces);

// Everything here is saved together, and seen on the road at once.

void Use(const Reward& what);
void Take(const Reward& what); ///< it is the player's, and used
/// False when there are too few diamonds, and nothing happens.
bool Buy(const Reward& what);
/// Counts a video that the player watched for it. The last video gives it to them, the others lend it if possible.
void Watched(const Reward& what);
void TakeOff(const Reward& ornament);
void Improve(const Reward& ball); ///< its bonus, by a level

/// What was only lent goes back, and what was used before returns.
void EndLoan();

// what the road shows

const BlockData& Blocks();
std::vector<Piece> Worn(); ///< the ball's ornaments, one in each slot
std::string Ornaments();   ///< their models, for whoever shows the ball

// Where there is none the answer is -1.

int NewestForSale();            ///< ball that the player can pay for
int NextLockedWithBuff(int id); ///< the next one behind it

/// What the shop's surprise can bring: pages count from 1. An empty page says so to the player.
constexpr int surprisePrice = 500;
std::vector<WeaponData*> Surprises(int page);
int DrawSurprise(int page);
int BuySurprise(); ///< 0: too few diamonds

/// The ball that is offered to be tried, once a day at home.
int LoanOffer();
bool OffersLoan();
STORED(Calendar::Moment, loanOfferedAt, "LastPopTryWeaponTime", Calendar::Moment());

/// Characters appear in the shop with the first one that is found on the road, at the latest with the second star task.
bool KnowsCharacters();

/// The ball to which a dot on the shop's tab leads: one that has only to be taken, or once a day the newest that can be
/// paid.
int Beckoning();
inline Value<int> beckoned{-1}; ///< the last one to which it has led: its card has a dot, too
bool HasShopDot();
STORED(Calendar::Moment, shopSeenAt, "ShopWeaponRedPointTime", Calendar::Moment());
STORED(bool, offersSeen, "ShopVipRedPoint", false);
STORED(bool, ballTileSeen, "InGameWeaponRedPointTime", false); ///< the way from the window before a run
STORED_BY_ID(bool, festivalSeen, "EquipClicked", false);       ///< by ball: its way into the festival was taken

} // namespace Collection
