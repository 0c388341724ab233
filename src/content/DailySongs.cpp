#include "content/DailySongs.h"

#include "core/Daily.h"
#include "data/PlayerAccount.h"
#include "engine/base/Random.h"

namespace {

constexpr size_t fewest = 4; ///< from which two can be drawn on every day

STORED(int, firstBefore, "LastDayDailyFreeSongID", -1);
STORED(int, secondBefore, "LastDayDailyFreeSongID2", -1);

int Take(SongList& songs) {
    const auto drawn = songs.begin() + Random::Index(songs.size());
    const int id = (*drawn)->SongId;
    songs.erase(drawn);
    return id;
}

void DrawForToday() {
    using namespace DailySongs;
    drawnAt = Calendar::Now();
    firstBefore = *first;
    secondBefore = *second;
    SongList songs = SongTable::Instance().Listed();
    std::erase_if(songs, [](const SongData* song) {
        return song->IsUnLock() || song->UnlockType == SongUnlockType::OPEN; // the player's level brings those
    });
    first = -1;
    second = -1;
    if (songs.size() < fewest) return;
    std::erase_if(songs,
                  [](const SongData* song) { return song->SongId == firstBefore || song->SongId == secondBefore; });
    first = Take(songs);
    second = Take(songs);
}

} // namespace

bool DailySongs::IsFree(int song) { return first >= 0 && (song == first || song == second); }

SongList DailySongs::Today() {
    const auto now = Calendar::Now();
    if (!Daily::IsNewerDay(now, Calendar::Read(*PlayerAccount::FirstOpenGameTime).value_or(now))) return {};
    if (Calendar::Day(now) != Calendar::Day(drawnAt)) DrawForToday(); // clocks also go back
    SongList songs;
    for (int id : {*first, *second})
        if (auto* song = SongTable::Instance().GetItem(id)) songs.push_back(song);
    return songs;
}

void DailySongs::PlaceIn(SongList& songs) {
    size_t place = 3;
    const SongList free = Today();
    std::erase_if(songs, [&](auto* song) { return std::ranges::count(free, song) > 0; });
    for (auto* song : free) {
        songs.insert(songs.begin() + std::ptrdiff_t(std::min(place, songs.size())), song);
        place += 3;
    }
}

SongList DailySongs::HotOnes() {
    SongList hot = SongTable::Instance().GetTabSongs(SongTabType::HOT);
    std::erase_if(hot, [](auto* song) { return IsFree(song->SongId); });
    return hot;
}
