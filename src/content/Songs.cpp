#include "content/Songs.h"

#include "core/Windows.h"
#include "data/PlayerAccount.h"

namespace {

constexpr int homeSong = 1007;    ///< of who has not played yet
constexpr int placeholder = 9999; ///< a row that is no song

/// In the order of the table.
template <class Fits>
SongData* First(Fits fits) {
    for (auto* song : SongTable::Instance().Listed())
        if (song->SongId != placeholder && fits(*song)) return song;
    return nullptr;
}

} // namespace

int Songs::OfHome() {
    auto& songs = SongTable::Instance();
    if (songs.ContainsItem(lastPlayed)) return lastPlayed;
    if (songs.ContainsItem(homeSong)) return homeSong;
    auto* any = First([](auto&) { return true; });
    return any ? any->SongId : 0;
}

namespace Songs {

bool IsOpen(SongData& song) {
    if (!song.IsUnLock() && song.UnlockType == SongUnlockType::OPEN && song.GetUnlockNum(0) <= PlayerAccount::Level)
        song.SetUnLock();
    return song.IsUnLock();
}

SongData* NextOpen(const SongData* song) {
    int sortId = song ? song->SortId : 1;
    auto* next = First([=](auto& other) { return other.SortId > sortId && IsOpen(other); });
    return next ? next : SongTable::Instance().GetSongBySortId(1);
}

bool ShowLevelUp(int level) {
    auto* song =
        First([=](auto& one) { return one.UnlockType == SongUnlockType::OPEN && one.GetUnlockNum(0) == level; });
    if (!song) return false;
    song->SetUnLock();
    return Windows::Open("LevelUpWnd", song);
}

bool ShowGoldFillPop() {
    SongList affordable;
    for (auto type : {SongUnlockType::DIAMOND, SongUnlockType::Gold})
        for (auto* song : SongTable::Instance().GetSongsByType(type))
            if (!song->IsUnLock() && song->GetUnlockNum(0) < PlayerAccount::Gem) affordable.push_back(song);
    return !affordable.empty() && Windows::Open("GoldFillPopWnd", affordable);
}

} // namespace Songs
