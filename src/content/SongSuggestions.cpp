/*
 * Chooses songs to offer after a run. The single suggestion ranks the open songs, while the list
 * is filled in order of priority up to a limit and gets today's free songs last. Both take turns
 * by remembering where they stopped: one keeps the `SortId` of its last suggestion, the other
 * counts the lists shown.
 */
#include "content/SongSuggestions.h"

#include "content/DailySongs.h"
#include "content/Songs.h"
#include "core/Counters.h"
#include "data/IndexedDictionary.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"

#include <tuple>

namespace {

constexpr int maxUnplayed = 20, maxSuggestions = 20;
constexpr int songsBetweenLists = 5; ///< each list starts this many songs later than the one before
Value<int> listsShown{0};

using Suggestions = IndexedDictionary<int, SongData*>; // by id

bool IsLast(const SongData* song) { return song->SongId == Songs::lastPlayed; }

/// Adds a song if there is room, unless it was just played or is already in the list.
void Suggest(Suggestions& list, SongData* song) {
    // Songs that don't fit are dropped silently, so the order of the calls sets the priority.
    if (list.Count() < maxSuggestions && !IsLast(song) && !list.ContainsKey(song->SongId)) list.Add(song->SongId, song);
}

/// Moves today's free songs to the second and sixth place, unless the player has already played them.
void InsertFreeSongs(SongList& list) {
    size_t place = 1;
    for (auto* song : DailySongs::Today()) {
        // A skipped song doesn't use up a place: if the first free song was already played, the
        // next one gets the second place.
        if (IsLast(song) || DailySongs::wasPlayed[song->SongId]) continue;
        // The song may already be in the list, so it is removed first to avoid showing it twice.
        // In a short list it goes to the end at the latest.
        std::erase(list, song);
        list.insert(list.begin() + std::ptrdiff_t(std::min(place, list.size())), song);
        place = 5;
    }
}

} // namespace

SongData* SongSuggestions::Next() {
    SongList songs = SongTable::Instance().Listed();
    std::erase_if(songs, [](SongData* song) { return IsLast(song) || !Songs::IsOpen(*song); });
    // If nothing else is open, this can be the song that was just played.
    if (songs.empty()) return SongTable::Instance().Find(Songs::LastGameSong());
    auto fresh = std::ranges::find_if(songs, [](SongData* song) { return !Counters::wasOpened[song->SongId]; });
    if (fresh != songs.end()) return *fresh;
    auto* next = std::ranges::min(songs, {}, [](SongData* song) {
        // False sorts before true, so songs with fewer than 3 stars come first, then those after
        // the last suggestion, then the lowest `SortId`. With equal stars, `SortId` 3, 7 and 9,
        // and 7 suggested last, 9 comes next. After that none is higher, so the turn starts again
        // at 3.
        return std::tuple(RecordOf(*song).stars == 3, song->SortId <= Counters::lastSuggested, song->SortId);
    });
    Counters::lastSuggested = next->SortId;
    return next;
}

SongList SongSuggestions::Recommended() {
    SongList recommended = SongTable::Instance().Listed();
    Suggestions list;
    std::erase_if(recommended, [](SongData* song) { return song->Recommend != 1; });
    const int unplayed = Counters::hasComeBack ? maxUnplayed : Counters::SeesFirstResults() ? 1 : 0;
    for (auto* song : SongTable::Instance().UnlockedUnplayed(unplayed)) Suggest(list, song);

    // This must come before `start` is computed, or the iterator could point past the end. With 12
    // recommended songs, lists start at 0, 5 and 10; the next would be 15, so it goes back to 0.
    if (size_t(listsShown * songsBetweenLists) >= recommended.size()) listsShown = 0;
    const auto start = recommended.begin() + listsShown * songsBetweenLists;
    const auto suggestLocked = [&](auto from) {
        for (auto one = from; one != recommended.end(); ++one)
            if (!Songs::IsOpen(**one)) Suggest(list, *one);
    };
    // A list full of unplayed songs returns here, so it neither uses up a turn nor gets the free
    // songs.
    if (list.Count() == maxSuggestions) return list.Values();
    suggestLocked(start);
    // The second pass picks up the songs before `start`. Those already added are dropped by
    // `Suggest`.
    suggestLocked(recommended.begin());
    for (auto* song : recommended)
        if (song->IsUnlocked()) Suggest(list, song);
    ++listsShown;
    SongList songs = list.Values();
    // Free songs are added after the limit was applied, so the list can grow beyond
    // `maxSuggestions`.
    InsertFreeSongs(songs);
    return songs;
}

SongList SongSuggestions::ChosenFirst(SongList songs, int chosen) {
    constexpr size_t choices = 3, later = 19;
    const auto end = songs.begin() + ptrdiff_t(std::min(choices, songs.size()));
    const auto found = std::find_if(songs.begin(), end, [=](auto* song) { return song->SongId == chosen; });
    auto others = songs.begin();
    if (found != end) others = std::rotate(others, found, found + 1);
    const size_t place = std::min(later + size_t(end - others), songs.size());
    if (place > choices) std::rotate(others, end, songs.begin() + ptrdiff_t(place));
    return songs;
}
