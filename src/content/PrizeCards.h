#pragma once
#include "core/Values.h"
#include "data/Reward.h"

#include <vector>

/// Landings fill a card, and players can turn over a full one. The switch `prizeCardFeature` turns this on.
namespace PrizeCards {

constexpr int landingsPerCard = 100; ///< fewer than a whole song has
STORED(int, landings, "cardFragment", 0);
void Collect(int count);
bool IsFull();

enum class Quality { Normal, Middle, High };
struct Card {
    Quality quality = Quality::Normal;
    std::vector<Reward> gifts; ///< diamonds, a ball, or one or more songs
};

/// Draws a card. The first three values are random numbers from 1 to 100. Leaves out balls that are already on other
/// cards.
Card Draw(int quality, int kind, int fallback, const std::vector<int>& drawnBalls);
Card Draw(const std::vector<int>& drawnBalls);

/// Gives the player everything on the card, and lets landings fill a new one. Call this before showing the card.
void Give(const Card& card);

/// Gives the player a ball with a buff, at most twice ever. Returns its id, or 0.
int GiveBigPrize();

} // namespace PrizeCards
