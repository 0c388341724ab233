#include "content/PrizeCards.h"

#include "content/Rewards.h"
#include "content/ShopOffers.h"
#include "core/Switches.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "engine/base/Random.h"

namespace {

constexpr int bluepercent = 50, purplepercent = 35; // the rest are gold

STORED(int, bigPrizes, "OpenBigPrizeCardPanelCount", 0);

struct Table {
    int diamonds;
    size_t songs;
    const char* rank;
};
constexpr Table tables[] = {{100, 1, ""}, {200, 3, "B"}, {500, 5, "A"}};

std::vector<Reward> Songs(size_t count) {
    std::vector<Reward> gifts;
    for (auto* song : SongTable::Instance().LockedButByLevel(count))
        gifts.push_back({.kind = Reward::Song, .id = song->SongId});
    return gifts.size() == count ? gifts : std::vector<Reward>();
}

std::vector<Reward> Ball(std::string_view rank, const std::vector<int>& except) {
    auto& balls = WeaponTable::Instance();
    auto* ball = rank == "A" ? balls.GetATypeItem(except) : balls.GetBTypeItem(except);
    return ball ? std::vector<Reward>{{.kind = Reward::Ball, .id = ball->Id}} : std::vector<Reward>();
}

} // namespace

void PrizeCards::Collect(int count) {
    if (Switches::Now().prizeCardFeature) fragments = std::min(fragments + count, full);
}

bool PrizeCards::IsFull() { return Switches::Now().prizeCardFeature && fragments >= full; }

PrizeCards::Card PrizeCards::Draw(int quality, int kind, int second, const std::vector<int>& drawnBalls) {
    Card card{quality <= bluepercent                   ? Quality::Normal
              : quality <= bluepercent + purplepercent ? Quality::Middle
                                                       : Quality::High,
              {}};
    const Table& table = tables[size_t(card.quality)];
    if (card.quality == Quality::Normal) {
        if (kind > 50) card.gifts = Songs(table.songs);
    } else if (kind > 33) { // if one kind has run out, half of the cards bring the other
        const bool ballFirst = kind <= 66;
        card.gifts = ballFirst ? Ball(table.rank, drawnBalls) : Songs(table.songs);
        if (card.gifts.empty() && second >= 51)
            card.gifts = ballFirst ? Songs(table.songs) : Ball(table.rank, drawnBalls);
    }
    if (card.gifts.empty()) card.gifts = {{Reward::Diamonds, table.diamonds}};
    return card;
}

PrizeCards::Card PrizeCards::Draw(const std::vector<int>& drawnBalls) {
    const auto thrown = [] { return Random::Between(1, 100); };
    const int quality = thrown(), kind = thrown();
    return Draw(quality, kind, thrown(), drawnBalls);
}

int PrizeCards::GiveBigPrize() {
    constexpr int most = 2;
    if (!Switches::Now().prizeCardFeature || bigPrizes >= most) return 0;
    const int ball = ShopOffers::NextLockedWithBuff(WeaponData::Default);
    if (ball < 0) return 0;
    ++bigPrizes;
    Rewards::Give({.kind = Reward::Ball, .id = ball});
    return ball;
}

void PrizeCards::Give(const Card& card) {
    fragments = 0;
    for (auto& gift : card.gifts) Rewards::Give(gift);
}
