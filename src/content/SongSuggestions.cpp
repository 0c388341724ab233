#include "content/SongSuggestions.h"

#include "content/DailySongs.h"
#include "content/PlaySong.h"
#include "core/Daily.h"
#include "data/IndexedDictionary.h"

namespace {

constexpr int mNewSongMax = 20, mRecommendMax = 20;

using Suggestions = IndexedDictionary<int, SongData*>; // by their ids

bool IsPlaying(const SongData* song) { return song == GameContext::PlaySong; }

/// Neither the song that was just played nor one that is there already.
void Suggest(Suggestions& list, SongData* song) {
    if (list.Count() < mRecommendMax && !IsPlaying(song) && !list.ContainsKey(song->SongId))
        list.Add(song->SongId, song);
}

void InsertDailyFreeSong(SongList& list) {
    size_t place = 1;
    for (auto* song : GameFlowManager::GetDailyFreeSongData()) {
        if (IsPlaying(song) || GameContext::DailySongPlayed[song->SongId]) continue;
        std::erase(list, song);
        list.insert(list.begin() + std::ptrdiff_t(std::min(place, list.size())), song);
        place = 5;
    }
}

} // namespace

SongData* SongSuggestions::GetNextSongData() {
    SongList songs = SongTable::Instance().GetAllItem();
    std::erase_if(songs, &IsPlaying);
    if (songs.empty()) return GameContext::PlaySong;

    auto fresh = std::ranges::find_if(songs, [](SongData* song) {
        return GameFlowManager::IsOpen(*song) && !GameContext::UnlockAndPlayedSongID[song->SongId];
    });
    if (fresh != songs.end()) return *fresh;
    auto locked = std::ranges::find_if(songs, [](SongData* song) { return !song->IsUnLock(); });
    if (locked != songs.end()) return *locked;
    auto& turn = GameContext::GetShouldPlaySongID;
    if (size_t(turn) >= songs.size()) turn = 0;
    return songs[size_t(turn++)];
}

SongList SongSuggestions::GetRecommendedSongList3() {
    SongList recommended = SongTable::Instance().GetAllItem();
    Suggestions list;
    std::erase_if(recommended, [](SongData* song) { return song->Recommend != 1; });
    if (GameContext::IsNewUser)
        for (auto* song : SongTable::Instance().GetLockAndNotPlaySongList(mNewSongMax)) Suggest(list, song);

    auto& shown = GameContext::ShowRecommendListCount;
    if (size_t(shown * GameContext::ListInterval) >= recommended.size()) shown = 0;
    const auto start = recommended.begin() + shown * GameContext::ListInterval;
    const auto suggestLocked = [&](auto from) {
        for (auto one = from; one != recommended.end(); ++one)
            if (!(*one)->IsUnLock() && !GameContext::isDailyFreeSong((*one)->SongId)) Suggest(list, *one);
    };
    if (list.Count() == mRecommendMax) return list.Values();
    suggestLocked(start);
    suggestLocked(recommended.begin());
    for (auto* song : recommended)
        if (song->IsUnLock()) Suggest(list, song);
    ++shown;
    SongList songs = list.Values();
    InsertDailyFreeSong(songs);
    return songs;
}
