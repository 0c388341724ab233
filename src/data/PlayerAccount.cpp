#include "data/PlayerAccount.h"

#include "core/Messages.h"
#include "core/Switches.h"
#include "data/ReadTable.h"
#include "engine/base/Log.h"

template class DataTableBase<AccountDefaults, AccountTable>;

namespace PlayerAccount {
namespace {

LevelExpData LevelRow() {
    auto* row = LevelExpTable::Instance().GetItem(Level);
    return row ? *row : LevelExpData();
}

} // namespace

void Init() {
    if (auto* defaults = AccountTable::Instance().GetItem(1)) Defaults = *defaults;
    expData = LevelRow();
    if (expData->Level == 0) Log::Warning("Table levels: no row for this player's level {}", *Level);
    if (auto* skin = ShopSkinTable::Instance().ByProduct(ShopSkinData::Default)) {
        skin->SetUnlock();
        skin->IsOwn() = true;
    } else {
        Log::Error("Table skins: no row for the plain ball");
    }
    if (Calendar::Day(Calendar::Now()) > Calendar::Day(BonusTime)) {
        GoBonusNum = 0;
        BonusTime = Calendar::Now();
    }
}

void Count(int total, int) {
    if (total == 0) return;
    if (expData->Level != Level) expData = LevelRow();
    if (expData->Level == 0) {
        Exp = 0;
        return;
    }
    Exp = expData->StarToExp * float(*TotalStar) + expData->CrownToExp * float(*TotalCrown);
    NeedUpExp = expData->Exp;
    auto* next = LevelExpTable::Instance().GetItem(Level + 1);
    if (!next || Exp < float(*NeedUpExp)) return;

    Exp -= float(*NeedUpExp);
    ++Level;
    HasLevelUp = true;
    TotalStar = 0;
    TotalCrown = 0;
    expData = *next;
    NeedUpExp = next->Exp;
    Messages::UpdateResource();
}

int StarTask() {
    const Switches& now = Switches::Now();
    return now.StarTaskFeature ? std::max(*CurrentStarTask, now.endlessFeature ? 0 : 1) : 3; // the first brings them
}

} // namespace PlayerAccount
