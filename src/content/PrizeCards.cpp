/*
 * Counts landings until a prize card is full, draws the card's gifts and hands them out.
 * `Collect()` raises the count, `Draw()` chooses gifts without giving them, and `Give()` hands
 * them over and starts the count again. If songs or balls run out, diamonds are the last resort,
 * so a drawn card is never empty. Big prizes are separate and have their own saved count.
 */
#include "content/PrizeCards.h"

#include "content/Rewards.h"
#include "content/ShopOffers.h"
#include "core/Switches.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/base/Random.h"

namespace {

constexpr int normalPercent = 50, middlePercent = 35; // the remaining 15 percent are of high quality

STORED(int, bigPrizesGiven, "OpenBigPrizeCardPanelCount", 0);

// The rows are indexed by `Quality`, so their order must match it. Normal cards hold no balls and
// need no rank.
struct Table {
    int diamonds;
    size_t songs;
    const char* rank;
};
/// What a card of each quality can hold.
constexpr Table tables[] = {{100, 1, ""}, {200, 3, "B"}, {500, 5, "A"}};

std::vector<Reward> Songs(size_t count) {
    std::vector<Reward> gifts;
    for (auto* song : SongTable::Instance().NeedingMoreThanLevel(count))
        gifts.push_back({.kind = Reward::Song, .id = song->SongId});
    // All or nothing: if three songs are due and two are left, the card gets something else.
    return gifts.size() == count ? gifts : std::vector<Reward>();
}

std::vector<Reward> Ball(std::string_view rank, const std::vector<int>& except) {
    const auto* ball = WeaponTable::Instance().FirstLocked(rank, except);
    return ball ? std::vector<Reward>{{.kind = Reward::Ball, .id = ball->Id}} : std::vector<Reward>();
}

} // namespace

void PrizeCards::Collect(int count) {
    // Landings beyond a full card are lost.
    if (Switches::Now().prizeCardFeature) landings = std::min(landings + count, landingsPerCard);
}

bool PrizeCards::IsFull() { return Switches::Now().prizeCardFeature && landings >= landingsPerCard; }

// Takes three rolls from 1 to 100. Quality 70 and kind 40 ask for a ball of rank B. If none is
// left, a fallback of 80 tries three songs, and if there are too few, the card holds 200 diamonds.
PrizeCards::Card PrizeCards::Draw(int quality, int kind, int fallback, const std::vector<int>& drawnBalls) {
    Card card{quality <= normalPercent                   ? Quality::Normal
              : quality <= normalPercent + middlePercent ? Quality::Middle
                                                         : Quality::High,
              {}};
    const Table& table = tables[size_t(card.quality)];
    if (card.quality == Quality::Normal) {
        if (kind > 50) card.gifts = Songs(table.songs);
    } else if (kind > 33) { // if no ball is left, half of these cards hold songs instead, and vice versa
        const bool prefersBall = kind <= 66;
        card.gifts = prefersBall ? Ball(table.rank, drawnBalls) : Songs(table.songs);
        if (card.gifts.empty() && fallback >= 51)
            card.gifts = prefersBall ? Songs(table.songs) : Ball(table.rank, drawnBalls);
    }
    if (card.gifts.empty()) card.gifts = {{Reward::Diamonds, table.diamonds}};
    return card;
}

PrizeCards::Card PrizeCards::Draw(const std::vector<int>& drawnBalls) {
    const auto roll = [] { return Random::Between(1, 100); };
    const int quality = roll(), kind = roll();
    return Draw(quality, kind, roll(), drawnBalls);
}

int PrizeCards::GiveBigPrize() {
    constexpr int maxBigPrizes = 2;
    if (!Switches::Now().prizeCardFeature || bigPrizesGiven >= maxBigPrizes) return 0;
    const int ball = ShopOffers::NextLockedWithBuff(WeaponData::Default);
    if (ball < 0) return 0;
    // Counted once a ball is found, so a failed try doesn't use up one of the two.
    ++bigPrizesGiven;
    Rewards::Give({.kind = Reward::Ball, .id = ball});
    return ball;
}

void PrizeCards::Give(const Card& card) {
    landings = 0;
    for (auto& gift : card.gifts) Rewards::Give(gift);
}
