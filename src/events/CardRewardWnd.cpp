/*
 * Runs the window where prize cards turn over, along with its pages for a big prize, a list of
 * songs and tips. OpenCard draws a card, gives it at once and hands it to ShowCard, which displays
 * it and wires its buttons. The video for the side cards goes the same way with several draws. The
 * box of cards and the three pages take turns on the screen through ShowPanel. OnOpen has to come
 * first, since it wires the buttons and opens the filled card.
 */
#include "events/CardRewardWnd.h"

#include "content/Collection.h"
#include "content/Rewards.h"
#include "content/SongSuggestions.h"
#include "core/Messages.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "engine/object/Register.h"
#include "flow/GameFlowManager.h"
#include "flow/UISongItem.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "services/Video.h"
#include "shop/ShopWnd.h"
#include "ui/BallSigns.h"
#include "ui/FlyingIcons.h"

REGISTER(CardRewardBigPrizePanel)
REGISTER(CardRewardSongCardPanel)
REGISTER(CardRewardTipsPanel)
REGISTER(CardRewardWnd)
const auto Windows::CardRewardWnd = ::CardRewardWnd::Name();

namespace {

// Looks up each gift as a song whatever its kind, so it suits only cards that hold nothing but
// songs. ShowCard checks the kind of the first gift before it calls this.
SongList SongsOf(const PrizeCards::Card& card) {
    SongList songs;
    for (auto& gift : card.gifts) songs.push_back(SongTable::Instance().Find(gift.id));
    return songs;
}

STORED(int, timesOpened, "OpenCardPanelCount", 0); ///< how often the window has opened with a full card
// Counts closings through OnBack, not those by the button that OnValue rewires.
STORED(int, timesClosed, "CloseCardPanelCount", 0);

} // namespace

void CardRewardBigPrizePanel::Show(const WeaponData& ball) {
    ballModel->ball = ball.Model();
    nameText->text = "@" + ball.Name;
    // ShowBuff also receives buffText, so the text from BuffText is set after it and is the one
    // that stays.
    buff->SetActive(BallSigns::ShowBuff(ball, *buffIcon, *buffText));
    buffText->text = BallSigns::BuffText(ball);
}

void CardRewardSongCardPanel::ShowSonglist(const SongList& songs) {
    title->text = fmt::format("@song_pack_{}", songs.size());
    covers->Show(songs);
    scroll->Clear();
    for (float delay = 0.2f; auto* song : songs) {
        // The callback keeps isNew for itself: its first call slides the row in from the left, and
        // later calls just fill the row where it is. The growing delay makes the rows arrive in
        // turn, after 0.2, 0.4 and 0.6 seconds.
        scroll->Add<UISongItem>([song, delay, isNew = true](UISongItem& card) mutable {
            card.Show(*song);
            if (!std::exchange(isNew, false)) return;
            card.object().position.x = -1080;
            card.object().MoveTo(vec3(0), 0.5f)->Wait(delay);
        });
        delay += 0.2f;
    }
}

// Resets everything that an earlier reading left behind, so the tips can be opened repeatedly.
void CardRewardTipsPanel::Begin() {
    nextPage = 0;
    for (auto& one : page) one->SetActive(false);
    continueHint->SetActive(false);
    btnNext->onClick = [this](const Pointer&) {
        // With five pages, nextPage is 5 once the last tip is out and 6 once the hint shows. A tap
        // at 5 therefore brings the hint at once, and only a tap at 6 ends the reading.
        if (nextPage > page.size()) return onRead();
        ShowNext();
    };
    ShowNext();
}

void CardRewardTipsPanel::ShowNext() {
    constexpr float secondsBetweenTips = 0.5f;
    if (nextPage < page.size())
        page[nextPage]->Play();
    else
        continueHint->SetActive(true);
    // A tap can come before the wait is over. Without the cancel, the old wait would still fire
    // and skip ahead.
    nextTip->Cancel();
    if (++nextPage <= page.size()) nextTip = WhileShown(secondsBetweenTips, [this] { ShowNext(); });
}

void CardRewardWnd::OnOpen() {
    layer = UILayer::Guide;
    const bool hasFullCard = PrizeCards::IsFull();
    timesOpened += hasFullCard;
    EventLog::Add("show_card_reward", {{"times", *timesOpened}});
    btnClose->onClick = [this] { OnBack(); };
    btnTips->onClick = [this] {
        ShowPanel(&tips->object());
        tips->Begin();
    };
    tips->onRead = [this] { ShowPanel(box); };
    bigPrize->btnClose->onClick = songCards->btnClose->onClick = [this] { ShowPanel(box); };
    for (size_t i = 0; i < sideCard.size(); ++i)
        tapArea[i]->onClick = [this, i] {
            // The tap area belongs to the place, not to a card, so the card is looked up at each
            // tap. One that is already turned just trades places with the middle one.
            if (sideCard[i]->isTurned()) return MoveToMiddle(i);
            if (!hintText->isActive()) return; // players may turn over one card; for more, they watch a video
            EventLog::Add("btn_card_turn");
            // After this swap mainCard is the tapped card, and sideCard[i] is the one that was in
            // the middle. The latter is destroyed and a new card is created in its place, so three
            // side cards remain for the video.
            MoveToMiddle(i);
            const Ref<SceneObject> place = sideCard[i]->object().parent();
            sideCard[i]->object().Destroy();
            sideCard[i] = Create<RewardCard>(place);
            OpenCard(mainCard);
            // The visible hint doubles as the mark that the free turn is still available, so
            // hiding it uses that turn up.
            hintText->SetActive(false);
            btnOpenAll->SetActive(true);
        };
    btnOpenAll->onClick = [this] { OfferAllCards(); };
    diamondCounter->icon->object().GetOrAdd<FlightTarget>();
    diamondCounter->Put(PlayerAccount::diamonds);
    if (hasFullCard) OpenCard(mainCard);
}

void CardRewardWnd::OnValue(int ball) {
    // Replaces the handler from OnOpen, which must have run before, or it would overwrite this
    // one.
    if (!hasOpenedCard)
        bigPrize->btnClose->onClick = [this] { Close(); }; // without a turned card there is nothing to go back to
    ShowBigPrize(ball);
}

/// Goes back to the cards, or closes the window if they are already shown. Every second time it closes, the shop opens.
void CardRewardWnd::OnBack() {
    if (hasOpenedCard && !box->isActive()) return ShowPanel(box);
    EventLog::Add("btn_card_close");
    Close();
    // The count goes up even when the shop is switched off, because it is raised before the switch
    // is read. Closings 2, 4 and 6 can open the shop.
    if (++timesClosed % 2 == 0 && Switches::Now().shopFeature) ShopWnd::Open();
}

/// Swaps a side card with the one in the middle, where buttons are large.
void CardRewardWnd::MoveToMiddle(size_t side) {
    // Both parents are read before either card moves; afterwards the first card's old parent could
    // no longer be found through it. The references are swapped too, so mainCard still means the
    // card in the middle.
    const Ref<SceneObject> middle = mainCard->object().parent(), place = sideCard[side]->object().parent();
    mainCard->object().SetParent(place, false);
    sideCard[side]->object().SetParent(middle, false);
    std::swap(mainCard, sideCard[side]);
}

// The balls drawn so far go into each draw, and a new one is added for the next. The gift is given
// before the card turns, so it doesn't depend on what the player does during the animation.
void CardRewardWnd::OpenCard(const Ref<RewardCard>& card) {
    hasOpenedCard = true;
    const auto drawn = PrizeCards::Draw(drawnBalls);
    if (drawn.gifts.front().kind == Reward::Ball) drawnBalls.push_back(drawn.gifts.front().id);
    PrizeCards::Give(drawn);
    ShowCard(card, drawn);
}

/// Turns a card and sets up its buttons. Its gift has already been given.
void CardRewardWnd::ShowCard(const Ref<RewardCard>& card, const PrizeCards::Card& drawn) {
    Sounds::Play(drawn.quality == PrizeCards::Quality::Normal ? "unlock" : "prize");
    card->Turn(drawn);
    const Reward gift = drawn.gifts.front();
    const SongList songs = gift.kind == Reward::Song ? SongsOf(drawn) : SongList();
    if (songs.size() == 1 && !wonSong) wonSong = songs.front();
    card->btnVideo->onClick = [this, card, gift] { OfferMoreDiamonds(card, RewardCard::DiamondsForVideo(gift)); };
    card->btnCard->onClick = [this, gift, songs] {
        EventLog::Add("btn_card_use", {{"kind", int(gift.kind)}, {"songs", int(songs.size())}});
        // Diamonds are already in the account, so there is nothing to use and the button acts like
        // going back.
        if (gift.kind == Reward::Diamonds) return OnBack();
        if (gift.kind == Reward::Ball) return PlayWith(gift.id);
        if (songs.size() == 1) {
            GameFlowManager::EnterGame({.song = songs.front(), .from = "prize card"});
            return;
        }
        songCards->ShowSonglist(songs);
        ShowPanel(&songCards->object());
    };
    constexpr float cardSeconds = 1.2f;
    if (gift.kind == Reward::Diamonds) FlyDiamonds(card);
    if (gift.kind == Reward::Ball && drawn.quality == PrizeCards::Quality::High)
        After(cardSeconds, [this, gift] {
            if (box->isActive()) ShowBigPrize(gift.id); // the page of another new ball may be open
        });
}

void CardRewardWnd::OfferMoreDiamonds(const Ref<RewardCard>& card, int diamonds) {
    // The payment captures just the amount and needs nothing from the window; what touches the
    // window is kept apart in the second callback.
    Video::Ask(*this, RewardAdType::DoubleReward, "prize card",
               {.pay = [diamonds] { Rewards::Give({Reward::Diamonds, diamonds}); },
                .then =
                    [this, card, diamonds] {
                        card->ShowGranted(diamonds);
                        FlyDiamonds(card);
                    }});
}

void CardRewardWnd::OfferAllCards() {
    // Shared by both callbacks: the first fills it and the second shows the same cards.
    const auto drawn = std::make_shared<std::vector<PrizeCards::Card>>();
    Video::Ask(*this, RewardAdType::RewardGetAll, "prize cards",
               {.pay =
                    [drawn, balls = drawnBalls, count = sideCard.size()]() mutable {
                        // Draws one card for each side place. Because the loop stops at that
                        // count, running it again would give nothing more. The callback's own copy
                        // of the balls grows with each draw, so the second draw already knows a
                        // ball from the first.
                        while (drawn->size() < count) {
                            drawn->push_back(PrizeCards::Draw(balls));
                            if (auto& gift = drawn->back().gifts.front(); gift.kind == Reward::Ball)
                                balls.push_back(gift.id);
                            PrizeCards::Give(drawn->back());
                        }
                    },
                .then =
                    [this, drawn] {
                        for (size_t i = 0; i < drawn->size(); ++i) ShowCard(sideCard[i], drawn->at(i));
                        btnOpenAll->SetActive(false);
                    }});
}

void CardRewardWnd::FlyDiamonds(const Ref<RewardCard>& card) {
    // The window may be gone when the icons land, so it is checked through a Ref, while the
    // resource message goes out regardless. Until then the counter keeps its old number, although
    // the diamonds have been given.
    FlyingIcons::Instance().Fly(Reward::Diamonds, 8, card->object().worldPosition(), [window = Ref(this)] {
        Messages::UpdateResource();
        if (window) window->diamondCounter->Show(PlayerAccount::diamonds);
    });
}

void CardRewardWnd::ShowBigPrize(int ball) {
    // The id must exist in WeaponTable, since the result is dereferenced directly.
    bigPrize->Show(*WeaponTable::Instance().Find(ball));
    bigPrize->btnEquip->onClick = [this, ball] { PlayWith(ball); };
    ShowPanel(&bigPrize->object());
}

/// Starts a song with the new ball. Prefers songs from the same cards.
void CardRewardWnd::PlayWith(int ball) {
    Collection::Use({.kind = Reward::Ball, .id = ball});
    // If there is neither a won song nor a suggestion, the ball is still put to use but no song
    // starts.
    if (auto* song = wonSong ? wonSong : SongSuggestions::Next())
        GameFlowManager::EnterGame({.song = song, .from = "prize card"});
}

void CardRewardWnd::ShowPanel(const Ref<SceneObject>& panel) {
    const Ref<SceneObject> panels[] = {box, &bigPrize->object(), &songCards->object(), &tips->object()};
    // Expects one of the four panels above; any other object would hide them all.
    for (auto& one : panels) one->SetActive(one == panel);
}

void CardRewardWnd::ShowSample() {
    using enum PrizeCards::Quality;
    const auto& state = SampleState();
    const PrizeCards::Card song{High, {{.kind = Reward::Song, .id = 1008}}},
        ball{Middle, {{.kind = Reward::Ball, .id = 4027}}}, gems{Normal, {{Reward::Diamonds, 100}}};
    // Turns the card directly, without Draw or Give, so a sample gives no prizes.
    mainCard->Turn(state == "song" ? song : state == "ball" ? ball : gems);
    hintText->SetActive(state.empty());
    btnOpenAll->SetActive(!state.empty() && state != "all");
    if (state == "all") {
        for (size_t i = 0; i < sideCard.size(); ++i) sideCard[i]->Turn(i == 0 ? song : i == 1 ? ball : gems);
        // Brings the ball card to the middle and puts the diamonds from there in its place.
        MoveToMiddle(1);
    }
    if (state == "prize") ShowBigPrize(4027);
    if (state == "songs") {
        songCards->ShowSonglist(
            {SongTable::Instance().Find(1010), SongTable::Instance().Find(1004), SongTable::Instance().Find(1009)});
        ShowPanel(&songCards->object());
    }
    if (state == "tips") btnTips->Click();
}
