#pragma once
#include "core/Values.h"
#include "data/Reward.h"
#include "data/Terms.h"
#include "data/WeaponTable.h"

/// What players collect and show on the road: balls, block sets and ornaments. A `Reward` names one of them.
///
///     Collection::Use({.kind = Reward::Ball, .id = 4017});
///     if (!Collection::Buy(blocks)) Windows::GemNotEnoughWnd.Open(blocks);
namespace Collection {

/// A ball, a block set or an ornament, with the player's progress towards owning it.
struct Piece {
    Reward what;
    std::string name, info; ///< keys of texts
    std::string model;
    Terms terms;
    int videosWatched = 0;
    std::chrono::seconds loanLeft{0};
    bool isUnknown = false; ///< players have to find it on the road first
    bool isLimited = false; ///< its card shows the festival's snowflake
    bool isOwned = false, isUsed = false, canImprove = false;
};
/// If no table has this id, the piece has no name.
Piece PieceOf(const Reward& what);

Way WayTo(const Piece& piece);

/// Sorts pieces for the shop: the one in use (or else the first one), then those that the player doesn't own, then the
/// rest.
void Sort(std::vector<Piece>& pieces);

// These functions save all their changes together, and the road shows them at once.

void Use(const Reward& what);
void Take(const Reward& what); ///< gives it to the player and puts it in use
/// Returns false and does nothing if the player has too few diamonds.
bool Buy(const Reward& what);
/// Counts a video that the player watched for this item, and lends the item if possible. Balls and block sets are
/// unlocked by the last video that they need.
void CountVideo(const Reward& what);
void TakeOff(const Reward& ornament);
void Improve(const Reward& ball); ///< raises its buff by a level

/// Takes back items whose loan is over, and returns to those that the player used before.
void EndLoan();

// what the road shows

const BlockData& BlocksInUse();
std::vector<Piece> WornOrnaments(); ///< the ball's ornaments, one for each filled slot
std::string OrnamentModels();       ///< names of their models, separated by spaces

} // namespace Collection
