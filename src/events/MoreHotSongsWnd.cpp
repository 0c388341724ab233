#include "events/MoreHotSongsWnd.h"

#include "content/Rewards.h"
#include "core/SoundNames.h"
#include "engine/object/Register.h"
#include "home/SongSearch.h"
#include "home/UISongItem.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"

REGISTER(MoreHotSongsWnd)

void MoreHotSongsWnd::OnOpen() {
    constexpr size_t maxSongs = 5;
    SongList songs = SongSearch::Popular();
    songs.resize(std::min(songs.size(), maxSongs));
    mTitleText->text = "@hot_songs_more";
    covers->Show(songs);
    UISongItem::AddTo(*mCardRoot, songs);
    mAdButton->SetActive(std::ranges::any_of(songs, [](auto* song) { return !song->IsUnlocked(); }));
    mCloseButton->onClick = [this] { Close(); };
    mAdButton->onClick = [this, songs] {
        EventLog::Add("btn_ad_songrecommend");
        const auto unlockAll = [songs] {
            EventLog::Add("btn_ad_songrecommend_success");
            for (auto* song : songs)
                if (!song->IsUnlocked()) Rewards::Give({.kind = Reward::Song, .id = song->SongId});
            Sounds::Play(SoundNames::unlock);
        };
        Video::Ask(*this, RewardAdType::UnlockSong, "hot songs",
                   {.pay = unlockAll, .then = [this] { mAdButton->SetActive(false); }});
    };
    Sounds::Play(SoundNames::levelUp);
    Sounds::Play(SoundNames::unlock);
}
