#include "data/WeaponTable.h"

#include "core/Daily.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "data/ReadTable.h"
#include "data/SavedOf.h"
#include "data/Terms.h"

#include <fmt/format.h>

#include <algorithm>

template class DataTableBase<WeaponData, WeaponTable>;
template class DataTableBase<BlockData, BlockTable>;

int EquipData::TryTimes() const { return Saved<int, "TryTimes">[Id]; }
Stored<int>& EquipData::TryTimes() { return Saved<int, "TryTimes">[Id]; }
Stored<Calendar::Moment>& EquipData::LastTryDateTime() { return Saved<Calendar::Moment, "LastTryDateTime">[Id]; }

std::chrono::seconds EquipData::TryLeft() const {
    const auto& lentAt = Saved<Calendar::Moment, "LastTryDateTime">[Id];
    return Daily::Left(lentAt, std::chrono::minutes(TermsOf(*this).minutes), Daily::Universal());
}

bool EquipData::AddTry() {
    LastTryDateTime() = Daily::Universal();
    ++TryTimes();
    return TryTimes() >= TermsOf(*this).videos;
}

bool WeaponData::IsUnlock() const {
    return Id == Default || UnlockType == EquipUnlockKind::Free || Switches::Now().hasUnlockAllItems ||
           Saved<bool, "WeaponIsUnlock">[Id];
}

void WeaponData::SetUnlock(bool unlocked) { Saved<bool, "WeaponIsUnlock">[Id] = unlocked; }

bool WeaponData::isQuestionMark() const {
    int hidden = Saved<int, "WeaponQuestionMark", -1>[Id];
    return !IsUnlock() && (hidden < 0 ? QuestionMark : hidden) == 1;
}

void WeaponData::SetQuestionMark(bool hidden) { Saved<int, "WeaponQuestionMark", -1>[Id] = hidden; }

void WeaponTable::OnRowLoaded(WeaponData& row) {
    if (row.Name.empty()) row.Name = fmt::format("ball_{}", row.Id);
    if (row.IconStr.empty()) row.IconStr = row.Info;
}

int WeaponTable::NextOwned(int id) {
    auto* next = First([&](auto& row) { return row.Id > id && row.IsUnlock(); });
    return next ? next->Id : WeaponData::Default;
}

WeaponData* WeaponTable::NextLocked() {
    return First([](auto& row) { return !row.IsUnlock(); });
}

WeaponData* WeaponTable::GetInsertWeapon() {
    return First([](auto& row) { return TermsOf(row).level > 0 && !row.IsUnlock(); });
}

WeaponData* WeaponTable::NextHidden() {
    bool early = PlayerAccount::StarTask() < 2;
    return First([&](auto& row) { return row.isQuestionMark() && !(early && row.Id >= 4013 && row.Id <= 4021); });
}

WeaponData* WeaponTable::FirstLocked(std::string_view rank, const std::vector<int>& except) {
    return First(
        [&](auto& row) { return row.SkinRank == rank && !row.IsUnlock() && std::ranges::count(except, row.Id) == 0; });
}

std::vector<WeaponData*> WeaponTable::GetAnyTypeItem(size_t count, std::string_view rank) {
    auto found = All([&](auto& row) { return row.SkinRank == rank && !row.IsUnlock(); });
    found.resize(std::min(count, found.size()));
    return found;
}

bool BlockData::IsUnlock() const {
    return UnlockType == EquipUnlockKind::Free || Switches::Now().hasUnlockAllItems || Saved<bool, "BlockIsUnlock">[Id];
}

void BlockData::SetUnlock(bool unlocked) { Saved<bool, "BlockIsUnlock">[Id] = unlocked; }

BlockData* BlockTable::GetInsertWeapon() {
    return First([](auto& row) { return row.UnlockType == EquipUnlockKind::Diamonds; });
}
