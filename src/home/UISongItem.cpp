/*
 * Fills a song's card and turns presses into playing, paying, a video or a preview. Show stores
 * the song, then ShowOffer works out the offer. The buttons, the lock, the tags and the press
 * handlers all read that stored offer, so it has to be renewed before they are. ShowMusic also
 * runs in every frame, since it follows the preview and keeps it alive.
 */
#include "home/UISongItem.h"

#include "content/Localize.h"
#include "content/Rewards.h"
#include "content/Songs.h"
#include "content/SpriteManager.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "engine/time/Time.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Touch.h"
#include "home/GameFlowManager.h"
#include "home/TryPlaySong.h"
#include "music/HomeMusic.h"
#include "music/Sounds.h"
#include "services/AnalyticHelper.h"
#include "ui/HintBoxWnd.h"

#include <fmt/format.h>

REGISTER(UISongItem)

namespace {

constexpr float lockedAlpha = 0.5f;

struct CardKind {
    const char *text, *colour, *light;
};
constexpr CardKind cardKinds[] = {
    {"song_calm", "lilac", "calm"}, {"song_drive", "cyan", "drive"}, {"song_rush", "rose", "rush"}};

// Clamping keeps unknown types inside the table: -1 becomes calm and 7 becomes rush.
const CardKind& KindOf(const SongData& song) { return cardKinds[size_t(glm::clamp(song.CardType, 0, 2))]; }

} // namespace

void UISongItem::OnCreate() {
    btnPlay->onClick = [this] { OnClickCard(); };
    // Without a price, this button stands for a video or a trial, and OnClickCard picks the right
    // one.
    btnUnlock->onClick = [this] { offer.price > 0 ? Pay() : OnClickCard(); };
    btnTry->onClick = [this] { AskForVideo(); };
    btnTryPlay->onClick = [this] { OnClickTryPlay(); };
    object().GetOrAdd<Touch>().onClick = [this](const Pointer&) {
        // The order matters: if a video button stands beside a price, a press on the card asks for
        // the video and spends no diamonds. With none of the three shown, OnClickCard explains
        // what is missing.
        for (auto& button : {btnPlay, btnTry, btnUnlock})
            if (button->shown()) return button->Click();
        OnClickCard();
    };
    LanguageManager::OnLanguageChange().Add(*this, [this] {
        if (mData) Show(*mData, isHead);
    });
    // Only what depends on the player's possessions is redrawn; the title, cover and stars stay
    // until the next Show.
    for (auto* change : {&Messages::UnlockSongUI, &Messages::UpdateResource})
        change->Add(*this, [this] {
            if (mData) ShowOffer();
        });
}

void UISongItem::Show(SongData& song, bool headsList) {
    // Set first, because the methods below read it. The card keeps the address, so the song must
    // outlive it.
    mData = &song;
    isHead = headsList;
    cover->sprite = SpriteManager::GetCover(song.Cover);
    title->text = song.Name;
    artist->text = song.Author;
    type->text = Localize::Name(KindOf(song).text);
    type->colour = Style::Colour(KindOf(song).colour);
    number->text = fmt::format("{:02}", song.CoverIndex);
    number->SetActive(song.CoverIndex > 0);
    stars->SetNum(song.StarNum());
    medal->SetActive(song.SongIsFullCombo());
    gemCount->text = fmt::format("{}/{}", *song.GemNum(), song.Reward);
    ShowOffer();
    ShowMusic();
}

void UISongItem::ShowOffer() {
    offer = OfferOf(*mData, afterLevel);
    const bool isFree = offer.way == SongOffer::FreeToday;
    // A locked song is half transparent, except at the head of the list.
    cover->object().GetOrAdd<Group>().alpha = titleLine->GetOrAdd<Group>().alpha =
        offer.isOpen() || isHead ? 1 : lockedAlpha;
    favourite->SetActive(mData->Favorite() > 0);
    won->SetActive(offer.way == SongOffer::Play);
    missing->SetActive(offer.way != SongOffer::Play);
    missing->text = MissingFor(*mData, offer);
    missing->colour = Style::Colour(isFree ? "mint" : "haze");
    // Replaces the text set just above with the time that is left.
    if (isFree) ShowTimeLeft();

    // ShowWays has to place the buttons first, as the words end where those begin.
    Rect::Of(*words)->right = ShowWays() + Style::Length("gap");
    ShowTags();
    // ShowMusic never computes -1, so its next call repaints the panel, whose light depends on the
    // offer.
    shownMusic = -1; // what it stands on depends on both
}

/// At the right stands what leads into the song, or what is missing; beside a price or a count the video that lends it.
/// Gives how far all of it reaches.
float UISongItem::ShowWays() {
    // One of three things stands here: the play button if open, the lock if waiting, otherwise the
    // unlock button.
    const bool open = offer.isOpen(), waits = offer.way == SongOffer::Wait || offer.way == SongOffer::Snow;
    btnPlay->SetActive(open);
    btnUnlock->SetActive(!open && !waits);
    lock->SetActive(waits);
    if (waits) ShowLock();
    if (btnUnlock->object().active()) ShowPrice();
    const Rect& way = open ? btnPlay->rect() : waits ? *Rect::Of(*lock) : btnUnlock->rect();
    // Margin plus width, both from the right edge: a button 100 wide with a margin of 20 reaches
    // 120, and a video button beside a price then gets a margin of 132.
    const float reach = way.right + way.size().x;

    // Without a price or a lock, the unlock button already offers the video, so a second one would
    // repeat it.
    const bool alsoLends = offer.lends() && (offer.price > 0 || waits);
    btnTry->SetActive(alsoLends);
    if (!alsoLends) return reach;
    btnTry->rect().right = reach + (waits ? 24.0f : 12.0f);
    return btnTry->rect().right + btnTry->rect().size().x;
}

/// What the player can't pay yet is no bright button.
void UISongItem::ShowPrice() {
    const bool costs = offer.price > 0;
    btnUnlock->icon = costs ? "gem" : "video";
    btnUnlock->text = costs ? Format("{0:#,0}", offer.price) : offer.way == SongOffer::Trial ? "@play" : "@unlock";
    btnUnlock->fill = !costs || PlayerAccount::Gem >= offer.price ? "secondary" : "glass";
}

/// Crowns and snowflakes are counted; a level is only named.
void UISongItem::ShowLock() {
    const int crowns = mData->UnlockType == SongUnlockType::Crowns ? SongTable::Instance().GetCrownsNum() : 0;
    // With 12 of 20 crowns the lock shows 12/20. Once there are enough, it shows the level
    // instead.
    const bool wantsCrowns = mData->UnlockType == SongUnlockType::Crowns && crowns < mData->GetUnlockNum(1);
    const bool wantsSnow = offer.way == SongOffer::Snow;
    lockIcon->icon = wantsSnow ? "snowflake" : wantsCrowns ? "crown" : "lock";
    lockIcon->colour = Style::Colour(wantsSnow ? "white" : wantsCrowns ? "gold" : "mist");
    lockCount->text = wantsSnow     ? fmt::format("{}/{}", *PlayerAccount::Snowflakes, offer.snowflakes)
                      : wantsCrowns ? fmt::format("{}/{}", crowns, mData->GetUnlockNum(1))
                                    : Numbers::Text(mData->GetUnlockNum(0));
}

void UISongItem::ShowTags() {
    const bool isNew = Songs::IsNew(*mData) && offer.way != SongOffer::FreeToday;
    const bool isHot = mData->RightUpTag == 1 && !offer.isOpen();
    badge->SetActive(isNew || isHot);
    // A song that is both new and hot is called new.
    badge->Find("tagText")->Get<Text>()->text = isNew ? "@new" : "@hot";
    badge->Get<Panel>()->fill = isNew ? "gold" : "rose";
    dot->SetActive(mData->RedPoint && offer.isOpen());
}

void UISongItem::ShowTimeLeft() {
    const auto now = Calendar::Now();
    const auto midnight = Calendar::Day(now) + std::chrono::days(1);
    missing->text = Localize::Name("song_free_today", Calendar::LengthText(midnight - now));
}

void UISongItem::ShowMusic() {
    // Watch instead of StateOf, because it also resets the time unseen. Without this call the
    // preview would end after a quarter of a second.
    const auto state = TryPlaySong::Instance().Watch(*mData);
    const bool previews = state == TryPlaySong::State::Playing, loads = state == TryPlaySong::State::Loading;
    const bool isHeard = previews || (HomeMusic::isOn && Songs::OfHome() == mData->SongId);
    // Packs state and sound into one number: idle is 0 or 1, loading 2 or 3, playing 5. The panel
    // is repainted only when it changes, though this runs in every frame.
    if (const int music = int(state) * 2 + isHeard; std::exchange(shownMusic, music) != music) {
        auto panel = object().Get<Panel>();
        panel->kind = previews ? "lit" : "song";
        if (!previews) panel->fill = Light();
        bars->SetActive(isHeard);
        playing->SetActive(previews || loads);
        preview->SetActive(!previews && !loads);
        playing->Below<Image>(true)->icon = previews ? "pause" : "play";
    }
    // Outside the comparison above, because the share grows while the state stays the same.
    if (previews || loads) playingTime->value = TryPlaySong::Instance().share();
    if (isHeard) MoveBars();
}

/// Most songs stand on the page itself. What is special today has a soft light behind it.
Fill UISongItem::Light() const {
    if (offer.way == SongOffer::FreeToday) return "gift";
    if (offer.way == SongOffer::Snow) return "frost";
    return isHead ? Fill(KindOf(*mData).light) : Fill();
}

void UISongItem::MoveBars() {
    for (size_t i = 0; i < bars->childCount(); ++i) {
        // Each bar swings faster than the one before, at 5, 7.3, 9.6 and so on, and starts at
        // another point, so they don't move in step. Heights stay between 14 and 34.
        const float beat = std::sin(float(Time::game) * (5 + 2.3f * float(i)) + float(i));
        Rect::Of(*bars->Child(i))->height = 24 + 10 * beat;
    }
}

void UISongItem::OnFrame() {
    if (!mData) return;
    ShowMusic();
    // Keeps the remaining time counting down while the card is visible.
    if (offer.way == SongOffer::FreeToday) ShowTimeLeft();
}

void UISongItem::OnClickTryPlay() {
    if (!mData) return;
    auto& heard = TryPlaySong::Instance();
    switch (heard.StateOf(*mData)) {
    case TryPlaySong::State::Idle:
        AnalyticHelper::SendSongEvent("btn_listen", mData->SongId);
        return heard.Play(*mData);
    // A press while loading cancels the preview, just as one while playing does.
    case TryPlaySong::State::Loading:
    case TryPlaySong::State::Playing: heard.End();
    }
}

void UISongItem::OnClickCard() {
    // Once the game is leaving for a song, a second press must not start another.
    if (!mData || GameFlowManager::IsLeaving()) return;
    switch (offer.way) {
    case SongOffer::Play:
    case SongOffer::FreeToday: GameFlowManager::EnterGame(*mData, "card"); return;
    case SongOffer::Video:
    case SongOffer::Trial:
    case SongOffer::Snow: return AskForVideo();
    case SongOffer::Diamonds: return Pay();
    case SongOffer::Wait:
        // Crowns have a window that explains them; otherwise the hint repeats the text on the
        // card.
        if (mData->UnlockType != SongUnlockType::Crowns) return HintBoxWnd::Show(missing->text);
        Windows::Open("HardSongDescWnd");
    }
}

void UISongItem::Pay() {
    const Reward wanted{.kind = Reward::Song, .id = mData->SongId};
    // The attempt is logged whether or not it succeeds, but only a successful one goes on into the
    // song.
    const bool paid = Rewards::Buy(wanted, offer.price);
    AnalyticHelper::SendSongEvent("track_button_goldunlock", mData->SongId, {{"paid", paid}});
    if (!paid) {
        Windows::Open("GemNotEnoughWnd", wanted);
        return;
    }
    Sounds::Play(GameConfigConstants::Sound_Unlock);
    GameFlowManager::EnterGame(*mData, "diamonds");
}

void UISongItem::AskForVideo() {
    auto& heard = TryPlaySong::Instance();
    // A running preview ends before the video is asked for; in these states OnClickTryPlay can
    // only stop it.
    if (heard.StateOf(*mData) != TryPlaySong::State::Idle) OnClickTryPlay();
    AnalyticHelper::SendSongEvent("btn_newsong_unlock", mData->SongId);
    // Only a Video offer unlocks the song for good. Any other, such as a trial or a song with a
    // price, is lent for one game. This and the song are copied into the callbacks, because the
    // card may show another offer or song by the time they run.
    const bool forGood = offer.way == SongOffer::Video;
    Video::Ask(*this, forGood ? RewardAdType::UnlockSong : RewardAdType::TryPlayGame, "song card",
               {.pay =
                    [song = mData, forGood] {
                        AnalyticHelper::SendSongEvent("btn_newsong_unlock_success", song->SongId);
                        if (!forGood) return;
                        AnalyticHelper::SendSongEvent("track_button_adunlock", song->SongId);
                        Rewards::Give({.kind = Reward::Song, .id = song->SongId});
                    },
                .then = [song = mData, forGood] { GameFlowManager::EnterGame(*song, forGood ? "video" : "trial"); }});
}
