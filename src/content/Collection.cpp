#include "content/Collection.h"

#include "content/Localize.h"
#include "core/Daily.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "engine/base/Random.h"

namespace Collection {

int NewestLocked() {
    std::vector<WeaponData*> locked;
    for (auto* entry : ShopTable::Instance().GetShopDataByType(ShopDataType::SingleWeapon))
        if (auto* ball = WeaponTable::Instance().GetItem(Numbers::Read<int>(entry->productID).value_or(0)))
            if (!ball->IsUnlock()) locked.push_back(ball);
    if (locked.empty()) return -1;
    auto place = [](auto* ball) { return ball->IsNew > 0 ? ball->IsNew : std::numeric_limits<int>::max(); };
    auto* newest = *std::ranges::min_element(locked, {}, place);
    return newest->IsNew > 0 ? newest->Id : locked[size_t(Random::Index(locked.size()))]->Id;
}

int NextLockedWithBuff(int id) {
    bool behind = false;
    for (auto& ball : WeaponTable::Instance().GetAllItem()) {
        if (behind && !ball.IsUnlock() && ball.ExistBuff()) return ball.Id;
        behind |= ball.Id == id;
    }
    return -1;
}

int Lent() {
    auto lent = WeaponTable::Instance().All([](auto& ball) { return ball.IsNeedShowTryTips == 1; });
    return lent.empty() ? -1 : lent.back()->Id;
}

std::vector<WeaponData*> Surprises(int page) {
    constexpr int lastEarlyOne = 4012;
    bool early = StarTask::current < 2;
    return WeaponTable::Instance().All([=](auto& ball) {
        return ball.Weight > 0 && !ball.IsUnlock() && ball.GunType + 1 == page && !(early && ball.Id > lastEarlyOne);
    });
}

int DrawSurprise(int page) {
    auto balls = Surprises(page);
    int all = 0;
    for (auto* ball : balls) all += ball->Weight;
    int drawn = Random::Between(0, all);
    for (auto* ball : balls)
        if ((drawn -= ball->Weight) <= 0) return ball->Id;
    Windows::Open("HintBoxWnd", Localize::Name("all_unlocked"));
    return -1;
}

void EndTrial() {
    auto* ball = WeaponTable::Instance().GetItem(PlayerAccount::SelectedWeaponId);
    if (!ball || !(ball->IsTrying() || ball->IsUnlock())) PlayerAccount::SelectedWeaponId = WeaponData::Default;
}

bool OffersTrial() {
    auto* ball = WeaponTable::Instance().GetItem(Lent());
    return ball && !ball->IsUnlock() && ball->TryTimes() < ball->GetUnlockNum(0) &&
           Daily::IsNewerDay(Calendar::Now(), trialOfferedAt);
}

bool HasShopDot() { return Daily::IsNewerDay(Calendar::Now(), shopSeenAt) && NewestLocked() != -1; }

} // namespace Collection
