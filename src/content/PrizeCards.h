#pragma once
#include "core/Values.h"
#include "data/Reward.h"

#include <vector>

/// Landings fill a card; a full one can be turned over. Only with the switch `prizeCardFeature`.
namespace PrizeCards {

constexpr int full = 600; ///< landings, of three or four runs
STORED(int, fragments, "cardFragment", 0);
void Collect(int count);
bool IsFull();

enum class Quality { Normal, Middle, High };
struct Card {
    Quality quality = Quality::Normal;
    std::vector<Reward> gifts; ///< diamonds, a ball, one song, or several
};

/// Three throws from 1 to 100 decide. A ball that lies on the table already does not come again.
Card Draw(int quality, int kind, int second, const std::vector<int>& drawnBalls);
Card Draw(const std::vector<int>& drawnBalls);

/// The player has what it shows before he sees it.
void Give(const Card& card);

/// Twice a run brings a whole ball, while one with a bonus is left: gives its id, or 0.
int GiveBigPrize();

} // namespace PrizeCards
