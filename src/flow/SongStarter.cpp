/*
 * Turns a tap on a song into a level, a video, a window or a hint, depending on the offer.
 * Whatever succeeds ends in `GameFlowManager::EnterGame`, and `from` records how the player got
 * there.
 */
#include "flow/SongStarter.h"

#include "content/Rewards.h"
#include "core/SoundNames.h"
#include "core/Windows.h"
#include "flow/GameFlowManager.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "ui/HintBoxWnd.h"
#include "ui/WindowRegistry.h"

void SongStarter::Play(const Living& asker, SongData& song, const SongOffer& offer, SongData::Mode mode) {
    // `EnterGame` would refuse by itself, but a second tap could still open a window or a video
    // during the change.
    if (GameFlowManager::IsLeaving()) return;
    switch (offer.way) {
    case Way::Use: GameFlowManager::EnterGame({.song = &song, .mode = mode, .from = "card"}); return;
    case Way::Watch:
    case Way::Borrow:
    case Way::Festival: return WatchVideo(asker, song, offer, mode);
    case Way::Buy:
    case Way::BuyOrBorrow: // only shows the price: players who tap a card by accident mustn't pay
        Windows::GemNotEnoughWnd.Open({.kind = Reward::Song, .id = song.SongId});
        return;
    default:
        // With 12 crowns where 10 are needed, something else is missing, and the hint names it.
        // With 8, the window opens instead.
        if (SongTable::Instance().CountCrowns() >= offer.terms.crowns) return HintBoxWnd::Show(MissingFor(offer));
        Windows::HardSongDescWnd.Open();
    }
}

void SongStarter::Buy(SongData& song, int price) {
    const Reward wanted{.kind = Reward::Song, .id = song.SongId};
    const bool paid = Rewards::Buy(wanted, price);
    EventLog::AddForSong("track_button_goldunlock", song.SongId, {{"paid", paid}});
    if (WindowRegistry::Find(Windows::GoldFillPopWnd)) EventLog::AddForSong("btn_coinsonglist_unlock", song.SongId);
    if (!paid) {
        Windows::GemNotEnoughWnd.Open(wanted);
        return;
    }
    Sounds::Play(SoundNames::unlock);
    GameFlowManager::EnterGame({.song = &song, .from = "diamonds"});
}

void SongStarter::WatchVideo(const Living& asker, SongData& song, const SongOffer& offer, SongData::Mode mode) {
    // Only `Watch` unlocks the song. The other ways lend it, including `BuyOrBorrow`, which comes
    // here from the second button of the card.
    const bool unlocks = offer.way == Way::Watch;
    EventLog::AddForSong(unlocks ? "btn_newsong_unlock" : "btn_main_adtry", song.SongId);
    // `then` refers to the song itself, so the song must still exist when the video is over. `pay`
    // needs only the copied id.
    Video::Ask(asker, unlocks ? RewardAdType::UnlockSong : RewardAdType::TryPlayGame, "song card",
               {.pay =
                    [id = song.SongId, unlocks] {
                        EventLog::AddForSong("btn_newsong_unlock_success", id);
                        // A lent song brings no reward, and `then` just starts it.
                        if (!unlocks) return;
                        EventLog::AddForSong("track_button_adunlock", id);
                        Rewards::Give({.kind = Reward::Song, .id = id});
                        Sounds::Play(SoundNames::unlock);
                    },
                .then =
                    [&song, mode, unlocks] {
                        GameFlowManager::EnterGame({.song = &song, .mode = mode, .from = unlocks ? "video" : "trial"});
                    }});
}
