/*
 * Lists up to five popular songs and unlocks those still locked after one video. `OnOpen` does all
 * the work, and its handlers share one list of songs.
 */
#include "events/MoreHotSongsWnd.h"

#include "content/Rewards.h"
#include "core/SoundNames.h"
#include "engine/object/Register.h"
#include "flow/UISongItem.h"
#include "home/SongSearch.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"

REGISTER(MoreHotSongsWnd)

void MoreHotSongsWnd::OnOpen() {
    constexpr size_t maxSongs = 5;
    SongList songs = SongSearch::Popular();
    // `min` keeps `resize` from filling a shorter list with null songs.
    songs.resize(std::min(songs.size(), maxSongs));
    title->text = "@hot_songs_more";
    covers->Show(songs);
    UISongItem::AddTo(*list, songs);
    btnOpenAll->SetActive(std::ranges::any_of(songs, [](auto* song) { return !song->IsUnlocked(); }));
    btnClose->onClick = [this] { Close(); };
    // The handler copies the list, because it runs long after the local `songs` is gone.
    btnOpenAll->onClick = [this, songs] {
        EventLog::Add("btn_ad_songrecommend");
        const auto unlockAll = [songs] {
            EventLog::Add("btn_ad_songrecommend_success");
            // Checked again when the video pays, so a song that was unlocked in the meantime isn't
            // given twice.
            for (auto* song : songs)
                if (!song->IsUnlocked()) Rewards::Give({.kind = Reward::Song, .id = song->SongId});
            Sounds::Play(SoundNames::unlock);
        };
        Video::Ask(*this, RewardAdType::UnlockSong, "hot songs",
                   {.pay = unlockAll, .then = [this] { btnOpenAll->SetActive(false); }});
    };
    Sounds::Play(SoundNames::levelUp);
    Sounds::Play(SoundNames::unlock);
}
