/*
 * Works out which balls and block sets the player owns, borrows or can get next, from table rows
 * and saved values. Those values are stored by Id outside the rows, so const methods can change
 * them. CountVideo records a video and reports whether there are enough, but doesn't unlock the
 * item itself.
 */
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

// Saved under the Id alone, so ids have to differ between balls and block sets.
Stored<int>& EquipData::videosWatched() const { return Saved<int, "TryTimes">[Id]; }
Stored<Calendar::Moment>& EquipData::lentAt() const { return Saved<Calendar::Moment, "LastTryDateTime">[Id]; }

std::chrono::seconds EquipData::LoanLeft() const {
    return Daily::TimeLeft(lentAt(), std::chrono::minutes(TermsOf(*this).minutes), Daily::UniversalNow());
}

bool EquipData::CountVideo() const {
    // Each video restarts the loan. LoanLeft measures it with the same clock.
    lentAt() = Daily::UniversalNow();
    ++videosWatched();
    // With 3 videos needed, the first two calls return false and the third returns true.
    return videosWatched() >= TermsOf(*this).videos;
}

bool WeaponData::IsUnlocked() const {
    return Id == Default || UnlockType == EquipUnlockKind::Free || Switches::Now().hasUnlockAllItems ||
           Saved<bool, "WeaponIsUnlock">[Id];
}

void WeaponData::SetUnlocked(bool isUnlocked) const { Saved<bool, "WeaponIsUnlock">[Id] = isUnlocked; }

bool WeaponData::IsHidden() const {
    // -1 means that nothing is saved, and the table's QuestionMark applies. A saved 0 overrides a
    // 1 in the table.
    int hidden = Saved<int, "WeaponQuestionMark", -1>[Id];
    return Switches::Now().DiscoverBall && !IsUnlocked() && (hidden < 0 ? QuestionMark : hidden) == 1;
}

void WeaponData::SetHidden(bool isHidden) const { Saved<int, "WeaponQuestionMark", -1>[Id] = isHidden; }

void WeaponTable::OnRowLoaded(WeaponData& row) {
    if (row.Name.empty()) row.Name = fmt::format("ball_{}", row.Id);
}

int WeaponTable::NextOwned(int id) {
    auto* next = First([&](auto& row) { return row.Id > id && row.IsUnlocked(); });
    // Without an owned ball above `id`, this starts over at Default, so repeated calls go round.
    return next ? next->Id : WeaponData::Default;
}

WeaponData* WeaponTable::NextLocked() {
    return First([](auto& row) { return !row.IsUnlocked(); });
}

WeaponData* WeaponTable::NextForSongList() {
    return First([](auto& row) { return TermsOf(row).level > 0 && !row.IsUnlocked(); });
}

WeaponData* WeaponTable::NextHidden() {
    constexpr int firstLate = 4013, lastLate = 4021; // these balls only appear after the second star task
    const bool isEarly = PlayerAccount::StarTask() < 2;
    // Both limits are included: 4013 and 4021 are held back too.
    return First([=](auto& row) { return row.IsHidden() && !(isEarly && row.Id >= firstLate && row.Id <= lastLate); });
}

WeaponData* WeaponTable::FirstLocked(std::string_view rank, const std::vector<int>& except) {
    return First([&](auto& row) {
        return row.SkinRank == rank && !row.IsUnlocked() && std::ranges::count(except, row.Id) == 0;
    });
}

std::vector<WeaponData*> WeaponTable::AllLocked(std::string_view rank, size_t maxCount) {
    auto found = All([&](auto& row) { return row.SkinRank == rank && !row.IsUnlocked(); });
    // The minimum matters, because `resize` to a larger count would append null pointers.
    found.resize(std::min(maxCount, found.size()));
    return found;
}

bool BlockData::IsUnlocked() const {
    // Unlike for balls, no id is owned by default here; a set that players own from the start
    // needs the type Free.
    return UnlockType == EquipUnlockKind::Free || Switches::Now().hasUnlockAllItems || Saved<bool, "BlockIsUnlock">[Id];
}

void BlockData::SetUnlocked(bool isUnlocked) const { Saved<bool, "BlockIsUnlock">[Id] = isUnlocked; }

BlockData* BlockTable::FirstForDiamonds() {
    return First([](auto& row) { return row.UnlockType == EquipUnlockKind::Diamonds; });
}
