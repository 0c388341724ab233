#include "level_ui/SettlementWnd.h"

#include "core/Counters.h"
#include "engine/object/Register.h"

REGISTER(SettlementWnd)

void SettlementWnd::ShowExtras() {
    progressFill->value = 0;
    Tween::To(*progressFill, progressFill->value, result.progress, 0.9f);
    CountUp(progressPercent, int(result.progress * 100));
    Counters::hasComeBack = false;
}

/// Lets the next star bounce if there is one left to win.
void SettlementWnd::ShowNewStars(bool atOnce) {
    if (atOnce || result.stars == 3) return;
    auto& nextStar = star[size_t(result.stars)]->object().GetOrAdd<Pop>();
    nextStar.motion = "bump";
    nextStar.stays = true;
    nextStar.Play();
}

/// Returns up to ten songs: locked ones, starting after the song just played, and then the hot ones.
SongList SettlementWnd::MoreSongs() {
    constexpr size_t maxSongs = 10;
    SongList songs = SongTable::Instance().Listed();
    std::erase_if(songs, [](auto* song) { return song->IsUnlocked(); });
    std::ranges::rotate(songs, std::ranges::upper_bound(songs, result.song->SortId, {}, &SongData::SortId));
    for (auto* song : SongTable::Instance().OfTab(SongTab::Hot))
        if (std::ranges::count(songs, song) == 0) songs.push_back(song);
    songs.resize(std::min(songs.size(), maxSongs));
    return songs;
}
