/*
 * Picks balls by filtering the weapon and shop tables by what the player owns, has earned and can
 * pay for. The dot on the shop's tab prefers a ball that is free to take and falls back to one for
 * sale, limited by the stored time and level of the last visit. The functions here only read those
 * stored values, so the code that shows the shop or the loan has to update them.
 */
#include "content/ShopOffers.h"

#include "content/Collection.h"
#include "content/Localize.h"
#include "content/Rewards.h"
#include "core/Daily.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "engine/base/Random.h"

namespace ShopOffers {

static Way WayToBall(const WeaponData& ball) {
    return Collection::WayTo(Collection::PieceOf({.kind = Reward::Ball, .id = ball.Id}));
}

static bool CanPayFor(const WeaponData& ball) {
    const Way way = WayToBall(ball);
    return (way == Way::Buy || way == Way::BuyOrBorrow) && TermsOf(ball).price <= PlayerAccount::diamonds;
}

int NewestForSale() {
    std::vector<WeaponData*> locked;
    const bool showsCharacters = ShowsCharacters();
    for (auto* entry : ShopTable::Instance().OfType(ShopDataType::SingleWeapon)) {
        const bool isShown = showsCharacters || entry->skinType != ShopDataType::Emoji;
        if (auto* ball = entry->Ball(); isShown && ball && CanPayFor(*ball)) locked.push_back(ball);
    }
    if (locked.empty()) return -1;
    // A smaller positive `IsNew` means a newer ball. Zero and below sort last: among 0, 3 and 1,
    // the ball with 1 wins.
    auto sortKey = [](auto* ball) { return ball->IsNew > 0 ? ball->IsNew : std::numeric_limits<int>::max(); };
    auto* newest = *std::ranges::min_element(locked, {}, sortKey);
    // If even the best ball isn't marked as new, none is, so a random one is returned. Two calls
    // can then give different balls.
    return newest->IsNew > 0 ? newest->Id : locked[size_t(Random::Index(locked.size()))]->Id;
}

// Goes through the table once, in its order. The flag is set after the test, so the ball `id`
// itself is never returned. The search doesn't wrap around, and an unknown id gives -1.
int NextLockedWithBuff(int id) {
    bool isAfter = false;
    for (auto& ball : WeaponTable::Instance().Rows()) {
        if (isAfter && !ball.IsUnlocked() && ball.HasBuff()) return ball.Id;
        isAfter |= ball.Id == id;
    }
    return -1;
}

int LoanOffer() {
    auto lent = WeaponTable::Instance().All([](auto& ball) { return ball.IsNeedShowTryTips == 1; });
    // If several balls are marked for trying, the last one in the table wins.
    return lent.empty() ? -1 : lent.back()->Id;
}

std::vector<WeaponData*> Surprises(int page) {
    constexpr int lastEarlyBall = 4012; // later balls are only sold after the second star task
    const bool isEarly = PlayerAccount::StarTask() < 2;
    // `GunType` counts from 0 and pages from 1, so page 1 holds the balls with `GunType` 0. A
    // weight of 0 keeps a ball out of the draw.
    return WeaponTable::Instance().All([=](auto& ball) {
        return ball.Weight > 0 && !ball.IsUnlocked() && ball.GunType + 1 == page &&
               !(isEarly && ball.Id > lastEarlyBall);
    });
}

int DrawSurprise(int page) {
    auto balls = Surprises(page);
    int all = 0;
    for (auto* ball : balls) all += ball->Weight;
    // Each ball takes up a stretch as long as its weight. With weights 10, 30 and 60, a draw of 35
    // leaves 25 after the first ball and -5 after the second, so the second one is drawn.
    int drawn = Random::Between(0, all); // the first ball is slightly more likely, because 0 also draws it
    for (auto* ball : balls)
        if ((drawn -= ball->Weight) <= 0) return ball->Id;
    Windows::HintBoxWnd.Open(Localize::Text("all_unlocked"));
    return -1;
}

int BuySurprise() {
    if (PlayerAccount::diamonds < surprisePrice) return 0;
    const int id = DrawSurprise(1);
    // The draw comes before the payment, so a player for whom no ball is left keeps the diamonds.
    if (id == -1) return id;
    Rewards::Pay(Reward::Diamonds, surprisePrice);
    Collection::Take({.kind = Reward::Ball, .id = id}); // also saves the payment
    return id;
}

bool OffersLoan() {
    auto* ball = WeaponTable::Instance().Find(LoanOffer());
    return ball && !ball->IsOnLoan() && !ball->IsUnlocked() && ball->videosWatched() < TermsOf(*ball).videos &&
           Daily::IsNewerDay(Calendar::Now(), loanOfferedAt);
}

bool ShowsCharacters() {
    if (PlayerAccount::StarTask() > 1) return true;
    return std::ranges::any_of(ShopTable::Instance().InGroup(ShopDataType::Emoji), [](auto* entry) {
        const auto* ball = entry->Ball();
        return ball && (ball->IsUnlocked() || (ball->QuestionMark == 1 && !ball->IsHidden()));
    });
}

int BallToMark() {
    const bool isUnseenToday = Daily::IsNewerDay(Calendar::Now(), shopSeenAt);
    // On a new day any ball that is free to take counts. Later that day only those above the level
    // last seen do: with `levelSeen` 7, a ball of level 8 still brings the dot, but one of level 7
    // doesn't.
    const auto* earned = WeaponTable::Instance().First(
        [=](auto& ball) { return WayToBall(ball) == Way::Take && (isUnseenToday || TermsOf(ball).level > levelSeen); });
    if (earned) return earned->Id;
    return isUnseenToday ? NewestForSale() : -1;
}

bool HasShopDot() { return BallToMark() != -1; }

} // namespace ShopOffers
