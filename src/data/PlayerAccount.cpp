/*
 * Prepares the account at the start, and turns stars and crowns into experience and levels. Both
 * steps share `levelRow`, a copy of the table row for the current level, in which level 0 marks a
 * missing row.
 */
#include "data/PlayerAccount.h"

#include "core/Messages.h"
#include "core/Switches.h"
#include "data/ReadTable.h"
#include "engine/base/Log.h"

template class DataTableBase<AccountDefaults, AccountTable>;

namespace PlayerAccount {
namespace {

LevelExpData FindLevelRow() {
    auto* row = LevelExpTable::Instance().Find(level);
    return row ? *row : LevelExpData();
}

} // namespace

void Init() {
    if (auto* row = AccountTable::Instance().Find(1)) defaults = *row;
    levelRow = FindLevelRow();
    if (levelRow->Level == 0) Log::Warning("Table levels: no row for this player's level {}", *level);
    if (const auto* ornament = ShopSkinTable::Instance().FindProduct(ShopSkinData::Default))
        ornament->SetUnlocked();
    else
        Log::Error("Table skins: no row for the plain ball");
    // Only a later day clears the count, so setting the clock back doesn't.
    if (Calendar::Day(Calendar::Now()) > Calendar::Day(bonusesResetAt)) {
        bonusesToday = 0;
        bonusesResetAt = Calendar::Now();
    }
}

void CountExperience(int total, int) {
    // The total only decides whether to go on; the amounts come from the saved counters.
    if (total == 0) return;
    if (levelRow->Level != level) levelRow = FindLevelRow();
    if (levelRow->Level == 0) {
        experience = 0;
        return;
    }
    // Computed afresh instead of added to, so repeated calls don't count a star twice.
    experience = levelRow->StarToExp * float(*starsSinceLevelUp) + levelRow->CrownToExp * float(*crownsSinceLevelUp);
    experienceNeeded = levelRow->Exp;
    // The last level has no next row, so experience may exceed what is needed there.
    auto* next = LevelExpTable::Instance().Find(level + 1);
    if (!next || experience < float(*experienceNeeded)) return;

    experience -= float(*experienceNeeded);
    ++level;
    hasNewLevel = true;
    starsSinceLevelUp = 0;
    crownsSinceLevelUp = 0;
    levelRow = *next;
    experienceNeeded = next->Exp;
    Messages::UpdateResource();
}

int StarTask() {
    const Switches& now = Switches::Now();
    // the first task unlocks endless runs, so it is skipped if there are none
    return now.StarTaskFeature ? std::max(*starTasksDone, now.endlessFeature ? 0 : 1) : 3;
}

} // namespace PlayerAccount
