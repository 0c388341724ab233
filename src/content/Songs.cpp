#include "content/Songs.h"

#include "data/PlayerAccount.h"

namespace {

constexpr int homeSong = 1007; ///< of who has not played yet

/// The player knows what the levels up to this one have brought.
STORED(int, levelSeen, "LevelOfNewSongs", [] { return PlayerAccount::Defaults->Level; });

/// In the order of the table.
template <class Fits>
SongData* First(Fits fits) {
    for (auto* song : SongTable::Instance().Listed())
        if (fits(*song)) return song;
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

SongData* NewByLevel() {
    SongData* newest = nullptr;
    for (auto* song : SongTable::Instance().GetSongsByType(SongUnlockType::OPEN)) {
        const int level = song->GetUnlockNum(0);
        const bool isBrought = level > levelSeen && level <= PlayerAccount::Level; // others were gifts
        if (!isBrought || song->PlayGameNum() > 0 || !IsOpen(*song)) continue;
        if (!newest || level > newest->GetUnlockNum(0)) newest = song;
    }
    return newest;
}

void LookAtNew() { levelSeen = *PlayerAccount::Level; }

bool IsNew(const SongData& song) {
    if (song.PlayGameNum() > 0) return false;
    const bool byLevel =
        song.UnlockType == SongUnlockType::OPEN && song.GetUnlockNum(0) > PlayerAccount::Defaults->Level;
    return song.New == 1 || (byLevel && song.IsUnLock());
}

SongList Affordable() {
    SongList affordable;
    for (auto* song : SongTable::Instance().Listed()) {
        const bool costs = song->UnlockType == SongUnlockType::DIAMOND || song->UnlockType == SongUnlockType::Gold;
        if (costs && !song->IsUnLock() && song->GetUnlockNum(0) < PlayerAccount::Gem) affordable.push_back(song);
    }
    return affordable;
}

} // namespace Songs
