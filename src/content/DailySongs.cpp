#include "content/DailySongs.h"

#include "core/Daily.h"
#include "data/PlayerAccount.h"
#include "engine/base/Random.h"

using namespace GameContext;

namespace {

int Take(SongList& songs) {
    if (songs.empty()) return -1;
    const auto drawn = songs.begin() + Random::Index(songs.size());
    const int id = (*drawn)->SongId;
    songs.erase(drawn);
    return id;
}

void DrawForToday() {
    DailyFreeSongTime = Calendar::Now();
    LastDayDailyFreeSongID = *DailyFreeSongID;
    LastDayDailyFreeSongID2 = *DailyFreeSongID2;
    SongList songs = SongTable::Instance().GetAllItem();
    std::erase_if(songs, [](const SongData* song) {
        return song->IsUnLock() || song->UnlockType == SongUnlockType::OPEN || // the player's level brings those
               song->SongId == LastDayDailyFreeSongID || song->SongId == LastDayDailyFreeSongID2;
    });
    DailyFreeSongID = Take(songs);
    DailyFreeSongID2 = Take(songs);
}

} // namespace

SongList GameFlowManager::GetDailyFreeSongData() {
    const auto now = Calendar::Now();
    if (!CommonUtils::IsNewerDay(now, Calendar::Read(*PlayerAccount::FirstOpenGameTime).value_or(now))) return {};
    if (Calendar::Day(now) != Calendar::Day(DailyFreeSongTime)) DrawForToday(); // clocks also go back
    SongList songs;
    for (int id : {*DailyFreeSongID, *DailyFreeSongID2})
        if (auto* song = SongTable::Instance().GetItem(id)) songs.push_back(song);
    return songs;
}

void GameFlowManager::SetSongListData(SongList& songs) {
    size_t place = 3;
    const SongList free = GetDailyFreeSongData();
    std::erase_if(songs, [&](auto* song) { return std::ranges::count(free, song) > 0; });
    for (auto* song : free) {
        songs.insert(songs.begin() + std::ptrdiff_t(std::min(place, songs.size())), song);
        place += 3;
    }
}
