/*
 * Picks balls from the weapon and shop tables and keeps the player's selection valid when a loan
 * ends. The pickers return -1 if nothing fits, so callers must check the id before they use it.
 * The two daily reminders build on these pickers and compare a stored time with today, but they
 * don't update that time themselves.
 */
#include "content/Balls.h"

#include "content/Localize.h"
#include "core/Daily.h"
#include "core/GameContext.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "engine/base/Random.h"

namespace GameFlowManager {

int GetUnlockWeaponId() {
    std::vector<WeaponData*> locked;
    for (auto* entry : ShopTable::Instance().GetShopDataByType(ShopDataType::SingleWeapon))
        if (auto* ball = WeaponTable::Instance().GetItem(Numbers::Read<int>(entry->productID).value_or(0)))
            if (!ball->IsUnlock()) locked.push_back(ball);
    if (locked.empty()) return -1;
    // The lowest positive IsNew wins, and other balls rank last: of 3, 1 and 0, the ball with 1 is
    // chosen. If no locked ball has a positive value, the next line draws one at random.
    auto place = [](auto* ball) { return ball->IsNew > 0 ? ball->IsNew : std::numeric_limits<int>::max(); };
    auto* newest = *std::ranges::min_element(locked, {}, place);
    return newest->IsNew > 0 ? newest->Id : locked[size_t(Random::Index(locked.size()))]->Id;
}

int GetNextUnlockWeaponId(int id) {
    bool behind = false;
    for (auto& ball : WeaponTable::Instance().GetAllItem()) {
        if (behind && !ball.IsUnlock() && ball.ExistBuff()) return ball.Id;
        // Set after the test above, so the ball with this id is never its own successor. The
        // search doesn't wrap around, and an unknown id gives -1.
        behind |= ball.Id == id;
    }
    return -1;
}

int GetTryWeaponId() {
    auto lent = WeaponTable::Instance().All([](auto& ball) { return ball.IsNeedShowTryTips == 1; });
    return lent.empty() ? -1 : lent.back()->Id;
}

std::vector<WeaponData*> GetNotUnlockItem(int page) {
    constexpr int lastEarlyOne = 4012;
    bool early = GameContext::CurrentStarTask < 2;
    return WeaponTable::Instance().All([=](auto& ball) {
        return ball.Weight > 0 && !ball.IsUnlock() && ball.GunType + 1 == page && !(early && ball.Id > lastEarlyOne);
    });
}

int GetRandomUnlockId(int page) {
    auto balls = GetNotUnlockItem(page);
    int all = 0;
    for (auto* ball : balls) all += ball->Weight;
    int drawn = Random::Between(0, all);
    // Subtracts weights until the draw is used up. With weights 2 and 3, a draw of 3 leaves 1
    // after the first ball and -2 after the second, so the second is chosen.
    for (auto* ball : balls)
        if ((drawn -= ball->Weight) <= 0) return ball->Id;
    Windows::Open("HintBoxWnd", Localize::Name("all_unlocked"));
    return -1;
}

void SelectWeapon(int id) {
    const int before = PlayerAccount::SelectedWeaponId;
    PlayerAccount::SelectedWeaponId = id;
    Messages::Send(GameEventNames::EquipWeapon, fmt::format("{},{}", before, id));
}

void TryWeaponOver() {
    auto* ball = WeaponTable::Instance().GetItem(PlayerAccount::SelectedWeaponId);
    // A ball that is still on trial or has been unlocked stays selected.
    if (!ball || !(ball->IsTrying() || ball->IsUnlock())) SelectWeapon(WeaponData::Default);
}

bool NeedShowTryWeaponTipsWnd() {
    auto* ball = WeaponTable::Instance().GetItem(GetTryWeaponId());
    return ball && !ball->IsUnlock() && ball->TryTimes() < ball->GetUnlockNum(0) &&
           CommonUtils::IsNewerDay(Calendar::Now(), LastPopTryWeaponTime);
}

bool InShopWeaponRedPointAppear() {
    return CommonUtils::IsNewerDay(Calendar::Now(), ShopWeaponRedPointTime) && GetUnlockWeaponId() != -1;
}

} // namespace GameFlowManager
