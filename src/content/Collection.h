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

} // namespace Collection
