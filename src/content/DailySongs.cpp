/*
 * Draws up to two locked songs a day and saves their ids with the time of the draw. `Today()`
 * triggers a draw, on the first call of a new day or when a drawn song has left the table.
 * `IsFree()` and `HotSongs()` just read the last result, so on a new day they find no free songs
 * until `Today()` has run; `MoveInto()` calls it itself.
 */
#include "content/DailySongs.h"

#include "core/Daily.h"
#include "data/PlayerAccount.h"
#include "data/Terms.h"
#include "engine/base/RandomPicks.h"

namespace {

// Four songs without yesterday's two still leave two.
constexpr size_t minLocked = 4; ///< with fewer, there can't be two new free songs every day

STORED(int, previousFirst, "LastDayDailyFreeSongID", -1);
STORED(int, previousSecond, "LastDayDailyFreeSongID2", -1);

/// Removes the songs for which `fits` is false, unless fewer than `enough` would be left.
template <class Fits>
void Prefer(SongList& songs, size_t enough, Fits fits) {
    SongList fitting;
    std::ranges::copy_if(songs, std::back_inserter(fitting), fits);
    if (fitting.size() >= enough) songs = fitting;
}

void DrawForToday() {
    using namespace DailySongs;
    drawnAt = Calendar::Now();
    previousFirst = *firstSong;
    previousSecond = *secondSong;
    SongList songs = SongTable::Instance().Listed();
    std::erase_if(songs, [](auto* song) { return song->IsUnlocked() || TermsOf(*song).comesWithLevel(); });
    // Three locked songs give one free song, and none give none.
    const size_t count = songs.size() >= minLocked ? 2 : std::min<size_t>(songs.size(), 1);
    // Asks for four recommended songs, not two, so that the next line can still remove yesterday's
    // pair.
    Prefer(songs, minLocked, [](auto* song) { return song->Recommend == 1; });
    Prefer(songs, count, [](auto* song) { return song->SongId != previousFirst && song->SongId != previousSecond; });
    const SongList drawn = Random::Pick(songs, count);
    firstSong = count > 0 ? drawn[0]->SongId : -1;
    secondSong = count > 1 ? drawn[1]->SongId : -1;
}

} // namespace

bool DailySongs::IsFree(int song) {
    // Without the check for 0, an id of -1 would match an empty slot.
    return song >= 0 && (song == firstSong || song == secondSong) && !Daily::IsNewerDay(Calendar::Now(), drawnAt);
}

SongList DailySongs::Today() {
    const auto now = Calendar::Now();
    if (!Daily::IsNewerDay(now, Calendar::Read(*PlayerAccount::firstStart).value_or(now))) return {};
    // An empty slot, -1, isn't gone, so it doesn't cause another draw on the same day.
    const auto isGone = [](int id) { return id >= 0 && !SongTable::Instance().Contains(id); };
    if (Daily::IsNewerDay(now, drawnAt) || isGone(firstSong) || isGone(secondSong)) DrawForToday();
    SongList songs;
    for (int id : {*firstSong, *secondSong})
        if (auto* song = SongTable::Instance().Find(id)) songs.push_back(song);
    return songs;
}

void DailySongs::MoveInto(SongList& songs) {
    size_t place = 3;
    const SongList free = Today();
    std::erase_if(songs, [&](auto* song) { return std::ranges::count(free, song) > 0; });
    // Index 3 is the fourth place, 6 the seventh. If there are just two other songs, the free ones
    // land at 2 and 3.
    for (auto* song : free) {
        songs.insert(songs.begin() + std::ptrdiff_t(std::min(place, songs.size())), song);
        place += 3;
    }
}

SongList DailySongs::HotSongs() {
    SongList hot = SongTable::Instance().OfTab(SongTab::Hot);
    std::erase_if(hot, [](auto* song) { return IsFree(song->SongId); });
    return hot;
}
