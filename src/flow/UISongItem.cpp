/*
 * Fills the card of a song and keeps it up to date. `Show` writes what belongs to the song,
 * `ShowOffer` works out how the player can get it and stores that in `offer`, and the buttons, the
 * lock, the tags and the background all read it from there. Handlers added once in `OnCreate`
 * refresh parts of the card when the language, the content files, the purse or the unlocked songs
 * change. They check `shownSong` first, because a card exists before it has a song. `OnFrame`
 * repeats only the music and the time left.
 */
#include "flow/UISongItem.h"

#include "content/ContentServer.h"
#include "content/Covers.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "content/Songs.h"
#include "core/Messages.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Touch.h"
#include "flow/SongStarter.h"
#include "music/HomeMusic.h"

#include <fmt/format.h>

REGISTER(UISongItem)

namespace {

constexpr float lockedAlpha = 0.5f;

struct CardKind {
    const char *text, *colour, *light;
};
constexpr CardKind cardKinds[] = {
    {"song_calm", "lilac", "calm"}, {"song_drive", "cyan", "drive"}, {"song_rush", "rose", "rush"}};

// Values outside the table take the nearest kind: a `CardType` of 7 counts as 2.
const CardKind& KindOf(const SongData& song) { return cardKinds[size_t(glm::clamp(song.CardType, 0, 2))]; }

} // namespace

void UISongItem::OnCreate() {
    const auto open = [this] {
        if (shownSong) SongStarter::Play(*this, *shownSong, offer);
    };
    btnPlay->onClick = open;
    // Captures a copy of `open`, a local variable that is gone when the player taps. This button
    // is the one place on the card that pays diamonds directly.
    btnUnlock->onClick = [=, this] {
        offer.costsDiamonds() ? SongStarter::Buy(*shownSong, offer.terms.price) : open();
    };
    btnBorrow->onClick = [this] { SongStarter::WatchVideo(*this, *shownSong, offer); };
    btnPreview->onClick = [this] { TogglePreview(); };
    object().GetOrAdd<Touch>().onClick = [=, this](const Pointer&) {
        if (btnPlay->isShown()) return btnPlay->Click();
        offer.needsVideo() ? TogglePreview() : open(); // videos only start from their buttons
    };
    // Runs all of `Show` to look up the texts again. It passes `isHead` on, since the default
    // would turn the head of the list into an ordinary card.
    Languages::Changed().Add(*this, [this] {
        if (shownSong) Show(*shownSong, isHead);
    });
    ContentServer::FileArrived.Add(*this, [this] {
        if (shownSong) cover->sprite = Covers::Get(shownSong->Cover);
    });
    const auto showOffer = [this] {
        if (shownSong) ShowOffer();
    };
    for (auto* purse : {&PlayerAccount::diamonds, &PlayerAccount::snowflakes})
        purse->Follow(*this, [=](int) { showOffer(); });
    Messages::UnlockSongUI.Add(*this, [this] {
        if (!shownSong) return;
        // Has to be read before `ShowOffer` updates `won`. The effect then appears only on the
        // card whose song has just become the player's, not on those that were owned before.
        const bool wasOwned = won->isActive();
        ShowOffer();
        if (!wasOwned && won->isActive()) unlockEffect->SetActive(true);
    });
}

void UISongItem::Show(SongData& song, bool headsList) {
    shownSong = &song;
    isHead = headsList;
    unlockEffect->SetActive(false); // may still be on from the card's last song
    cover->sprite = Covers::Get(song.Cover);
    title->text = song.Name;
    artist->text = song.Author;
    type->text = Localize::Text(KindOf(song).text);
    type->colour = Style::Colour(KindOf(song).colour);
    // Pads the number to two digits, so 7 becomes "07". Songs without a number have 0 or less, and
    // the next line hides it.
    number->text = fmt::format("{:02}", song.CoverIndex);
    number->SetActive(song.CoverIndex > 0);
    const SongRecord record = RecordOf(song);
    stars->Show(record.stars);
    crownsWon->SetActive(record.crowns > 0);
    crownCount->text = std::to_string(record.crowns);
    ShowMedal(*medal, song);
    // Caps the count at the reward: 12 diamonds out of 10 read as 10/10.
    gemCount->text = fmt::format("{}/{}", std::min(*record.diamonds, song.Reward), song.Reward);
    // Must come before `ShowMusic`, whose background depends on the new offer.
    ShowOffer();
    ShowMusic();
}

void UISongItem::AddTo(InfiniteScroll& list, std::span<SongData* const> songs) {
    // Captures the pointer to the song, not the span, so the songs must outlive the list but the
    // span needn't.
    for (auto* song : songs) list.Add<UISongItem>([song](UISongItem& card) { card.Show(*song); });
}

Fill UISongItem::LightOf(const SongData& song) { return KindOf(song).light; }

void UISongItem::ShowMedal(Image& medal, const SongData& song) {
    const SongRecord record = RecordOf(song);
    medal.SetActive(record.timesPlayed > 0 || record.hasFullCombo);
    medal.colour = Style::Colour(record.hasFullCombo ? "mint" : "off");
}

void UISongItem::ShowOffer() {
    offer = OfferOf(*shownSong, afterLevel);
    // Owned and open are separate questions. `won` and `missing` follow ownership, while the
    // dimming and the play button follow whether the song can be played now.
    const bool isOwned = shownSong->IsUnlocked();
    cover->object().GetOrAdd<Group>().alpha = titleLine->GetOrAdd<Group>().alpha =
        offer.isOpen() || isHead ? 1 : lockedAlpha;
    favourite->SetActive(RecordOf(*shownSong).isFavourite);
    won->SetActive(isOwned);
    missing->SetActive(!isOwned);
    missing->text = MissingFor(offer);
    missing->colour = Style::Colour(offer.isFreeToday ? "mint" : "mist");
    // Replaces the text from `MissingFor`, so it has to come after it.
    if (offer.isFreeToday) ShowTimeLeft();

    // The words end one gap before the leftmost button, so they get more room when fewer buttons
    // show.
    Rect::Of(*words)->right = ShowButtons() + Style::Length("gap");
    ShowTags();
    shownMusic.reset(); // makes `ShowMusic` choose the background again
}

/// Shows the button on the right that plays or unlocks the song, or what is still missing. If a video can lend the song
/// as well, a second button appears. Returns how far the buttons reach from the right edge.
float UISongItem::ShowButtons() {
    // A festival song counts as waiting and shows the lock, but further down it also gets the
    // button that lends it.
    const bool isOpen = offer.isOpen(), isWaiting = offer.way == Way::Wait || offer.way == Way::Festival;
    btnPlay->SetActive(isOpen);
    btnUnlock->SetActive(!isOpen && !isWaiting);
    lock->SetActive(isWaiting);
    if (isWaiting) ShowLock();
    if (btnUnlock->object().isActive()) ShowPrice();
    const Rect& rightmost = isOpen ? btnPlay->rect() : isWaiting ? *Rect::Of(*lock) : btnUnlock->rect();
    // An element 20 from the right edge and 100 wide reaches 120.
    const float reach = rightmost.right + rightmost.size().x;

    const bool alsoLends = offer.way == Way::BuyOrBorrow || offer.way == Way::Festival;
    btnBorrow->SetActive(alsoLends);
    if (!alsoLends) return reach;
    // Next to an unlock button that reaches 120, the second button starts at 132. If it is 80
    // wide, the method returns 212.
    btnBorrow->rect().right = reach + (isWaiting ? 24.0f : 12.0f);
    return btnBorrow->rect().right + btnBorrow->rect().size().x;
}

/// Shows the price or a video icon on the unlock button. The button is dim if the player can't pay the price.
void UISongItem::ShowPrice() {
    const int price = offer.terms.price;
    btnUnlock->icon = offer.costsDiamonds() ? "gem" : "video";
    // Borrowing doesn't unlock the song, so the button promises only to play it.
    btnUnlock->text = offer.costsDiamonds() ? Format("{0:#,0}", price) : offer.way == Way::Borrow ? "@play" : "@unlock";
    btnUnlock->fill = PlayerAccount::diamonds >= price ? "secondary" : "glass";
}

/// Shows how many crowns or snowflakes the player has and needs, or the level that unlocks the song.
void UISongItem::ShowLock() {
    const Terms& terms = offer.terms;
    const int crowns = SongTable::Instance().CountCrowns();
    // Snowflakes come first, then crowns, then the level. With 8 of 10 crowns the lock reads 8/10,
    // and from 10 on it shows the level instead.
    const bool wantsCrowns = crowns < terms.crowns, wantsSnow = offer.way == Way::Festival;
    lockIcon->icon = wantsSnow ? "snowflake" : wantsCrowns ? "crown" : "lock";
    lockIcon->colour = Style::Colour(wantsSnow ? "white" : wantsCrowns ? "gold" : "mist");
    lockCount->text = wantsSnow     ? fmt::format("{}/{}", *PlayerAccount::snowflakes, terms.snowflakes)
                      : wantsCrowns ? fmt::format("{}/{}", crowns, terms.crowns)
                                    : Numbers::Text(terms.level);
}

void UISongItem::ShowTags() {
    const bool isNew = Songs::IsNew(*shownSong) && !offer.isFreeToday && (isHead || offer.isOpen());
    const bool isHot = shownSong->RightUpTag == 1 && !offer.isOpen();
    badge->SetActive(isNew || isHot);
    // A locked song at the head of the list can be both new and hot. New wins then, for the text
    // as well as the fill.
    badge->Find("tagText")->Get<Text>()->text = isNew ? "@new" : "@hot";
    badge->Get<Panel>()->fill = isNew ? "gold" : "rose";
    // players who can't play the song yet would take the dot for a reward
    const bool isTooExpensive = offer.way == Way::Buy && PlayerAccount::diamonds < offer.terms.price;
    // With `BuyOrBorrow`, the dot stays even if the price is too high, because a video can still
    // lend the song.
    dot->SetActive(shownSong->hasDot && offer.way != Way::Wait && !isTooExpensive);
}

void UISongItem::ShowTimeLeft() {
    const auto now = Calendar::Now();
    // The start of today plus one day: at 21:30, two and a half hours are left.
    const auto midnight = Calendar::Day(now) + std::chrono::days(1);
    missing->text = Localize::Text("song_free_today", Calendar::LengthText(midnight - now));
}

void UISongItem::ShowMusic() {
    const bool isPreview = heard->Follow(*shownSong) == SongPreview::State::Playing;
    const bool isAtHome = HomeMusic::isOn && HomeMusic::songId == shownSong->SongId;
    const Music music = isPreview ? Music::Preview : isAtHome ? Music::AtHome : Music::None;
    // Touches the panel only when something has changed, although this runs in every frame. After
    // `ShowOffer` has emptied `shownMusic`, even `Music::None` counts as a change, so the
    // background follows the new offer.
    if (std::exchange(shownMusic, music) != music) {
        auto panel = object().Get<Panel>();
        panel->kind = isPreview ? "lit" : "song";
        if (!isPreview) panel->fill = Background();
        bars->SetActive(music != Music::None);
    }
    if (music != Music::None) AnimateBars();
}

/// Returns the light behind free songs, festival songs and the song that heads the list. Others have none.
Fill UISongItem::Background() const {
    // The order decides when several apply: a free song at the head of the list gets the gift
    // light.
    if (offer.isFreeToday) return "gift";
    if (offer.way == Way::Festival) return "frost";
    return isHead ? LightOf(*shownSong) : Fill();
}

void UISongItem::AnimateBars() {
    for (size_t i = 0; i < bars->childCount(); ++i) {
        // Gives every bar its own speed and offset, so that they don't move in step: the first
        // runs at 5, the second at 7.3. Heights stay between 14 and 34.
        const float beat = std::sin(float(Time::game) * (5 + 2.3f * float(i)) + float(i));
        Rect::Of(*bars->Child(i))->height = 24 + 10 * beat;
    }
}

void UISongItem::OnFrame() {
    if (!shownSong) return;
    ShowMusic();
    if (offer.isFreeToday) ShowTimeLeft();
}

void UISongItem::TogglePreview() {
    if (!shownSong) return;
    if (!offer.isOpen()) shownSong->hasDot = false; // on locked songs, the dot only recommends the preview
    // Removes the dot at once, since `OnFrame` doesn't refresh the tags.
    ShowTags();
    SongPreview::Instance().Press(*shownSong);
}
