/*
 * Plays through the shop as a customer would: buying, running short of diamonds, watching videos,
 * borrowing balls and coming back to a song. The Shop fixture brings the game to the home page and
 * then installs InstantVideos, so a tap on a video button pays out without a wait. Tests set the
 * player's diamonds and unlocked items directly, act through taps or keys, and then compare
 * balances, the ball in use and the open windows. Since buying may close windows and rebuild
 * cards, they fetch cards and windows again instead of holding on to them for long.
 */
#include "content/Collection.h"
#include "content/ShopOffers.h"
#include "core/Counters.h"
#include "core/Daily.h"
#include "core/Messages.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "data/BuffTable.h"
#include "data/PlayerAccount.h"
#include "data/ShopTable.h"
#include "engine/input/Input.h"
#include "flow/Arrivals.h"
#include "flow/LoadingWnd.h"
#include "flow/UISongItem.h"
#include "home/MainUIWnd.h"
#include "level_ui/DiscoverBallWnd.h"
#include "level_ui/PrepareWnd.h"
#include "services/Video.h"
#include "shop/GemNotEnoughWnd.h"
#include "shop/PromCard.h"
#include "shop/ShopWnd.h"
#include "shop/TryWeaponTipsWnd.h"
#include "support/Play.h"
#include "support/RealWindows.h"
#include "ui/MessageBoxWnd.h"

#include <SDL_keycode.h>

namespace {

/// Skips every video and pays its reward at once.
struct InstantVideos final : RealWindows {
    // For the reward window the show callback is dropped uncalled and the running video pays at
    // once. Returning true tells the caller that the window opened. Other names go on to
    // RealWindows.
    bool Open(std::string_view name, Function<void()> show) override {
        if (name != "RewardBreakWnd") return RealWindows::Open(name, std::move(show));
        Video::Running()->Reward();
        return true;
    }
};

class Shop : public Play {
protected:
    Shop() {
        Start([] { Tutorial::Skip(); });
        // The home page can exist while the loading window still covers it, so both conditions are
        // needed before a tap can reach anything.
        EXPECT_TRUE(WaitUntil([] { return MainUIWnd::Instance() && !LoadingWnd::Instance(); }, 10)) << log;
        Windows::Use(std::make_unique<InstantVideos>());
    }

    // Looks the window up on each call, so it is empty after a close and finds the new shop after
    // the next Open.
    static Ref<ShopWnd> shop() { return ShopWnd::Instance(); }
    /// Scrolls a card to the middle of the list and returns it.
    Ref<EquipCard> CardOf(Reward::Kind kind, int id) {
        for (auto& card : shop()->pageRoot->AllBelow<EquipCard>()) {
            if (card->piece().what.kind != kind || card->piece().what.id != id) continue;
            const auto list = shop()->list->rect().inCanvas();
            // The distance from the card up to the middle of the list. A card at y 200 in a list
            // centred on 500 gives 300, so the list scrolls 300 further. Cards near the top would
            // give a negative offset, which is held at 0.
            const float lower = list.middle().y - card->rect().inCanvas().middle().y;
            shop()->list->offset = std::max(shop()->list->offset + lower, 0.0f);
            // The new offset has to reach the card's position before a caller taps there.
            Wait(0.1f);
            return card;
        }
        // An empty reference if no card matches. Callers that use the result directly rely on the
        // card being there.
        return {};
    }
    /// Waits for a moment before the tap, as players do.
    void Tap(const Control& control) {
        Wait(0.5f);
        Play::Tap(control);
    }
    // Feeds press and release without any wait or step between them, unlike Tap. This lets a test
    // queue a second action before the game has reacted to the first.
    void Press(const Control& control) {
        // Controls are laid out in canvas units, but input events carry pixels.
        const vec2 place = Canvas::ToPixels(control.rect().inCanvas().middle());
        for (auto kind : {InputEvent::Press, InputEvent::Release})
            Input::Feed({.kind = kind, .finger = 1, .position = place});
    }
    void Escape() { PressKey(SDLK_ESCAPE); }
};

TEST_F(Shop, ChargesOnceDespiteQuickTapsOrEscape) {
    for (const bool escapes : {false, true}) {
        // The first pass buys this ball, so the second has to lock it again and put the old one
        // back in use.
        WeaponTable::Instance().Find(4005)->SetUnlocked(false);
        PlayerAccount::ballInUse = 4001;
        // Enough for exactly two purchases at 6500. A double charge would therefore succeed and
        // leave 0 instead of 6500.
        PlayerAccount::diamonds = 13000;
        ShopWnd::Open();
        auto card = CardOf(Reward::Ball, 4005); // a video can improve this ball once it is bought
        ASSERT_TRUE(card);
        Wait(0.5f);
        Press(*card->btnCost);
        if (escapes) Escape();
        Step();
        // Escape may have closed the shop and taken the card with it. If the card is still there,
        // its video button is pressed, and the check below makes sure that no video starts.
        if (card) Press(*card->btnBuffUp);
        Wait(0.6f);
        EXPECT_EQ(6500, PlayerAccount::diamonds) << escapes;
        EXPECT_TRUE(WeaponTable::Instance().Find(4005)->IsUnlocked());
        EXPECT_EQ(4005, PlayerAccount::ballInUse);
        EXPECT_EQ(0, PlayerAccount::videosRequested) << "the second tap was meant for the price";
    }
}

TEST_F(Shop, AVideoCoversTheMissingDiamonds) {
    // One diamond short of the price. The video adds 60, which makes 659, and the purchase leaves
    // 59.
    PlayerAccount::diamonds = 599;
    ShopWnd::Open();
    Tap(*CardOf(Reward::Ball, 4002)->btnCost);
    auto missing = GemNotEnoughWnd::Instance();
    ASSERT_TRUE(missing);
    EXPECT_EQ("599 of 600 diamonds", missing->gemText->text);
    EXPECT_FALSE(missing->btnBuy->isShown());
    Wait(0.5f);
    Tap(*missing->btnAds);
    EXPECT_EQ(659, PlayerAccount::diamonds);
    Tap(*missing->btnBuy);
    EXPECT_EQ(59, PlayerAccount::diamonds);
    EXPECT_EQ(4002, PlayerAccount::ballInUse);
    EXPECT_FALSE(GemNotEnoughWnd::Instance());
    // The card behind the window must notice the purchase too and drop its price.
    EXPECT_FALSE(CardOf(Reward::Ball, 4002)->btnCost->isShown());
}

TEST_F(Shop, ATapOnACardShowsDetailsAndBuysNothing) {
    PlayerAccount::diamonds = 13000;
    // The level set here has to show up in the text key, which ends in 2.
    BuffTable::Instance().Find(6005)->level() = 2;
    ShopWnd::Open();
    Tap(*CardOf(Reward::Ball, 4012)); // taps the card, not the price
    auto look = GemNotEnoughWnd::Instance();
    ASSERT_TRUE(look);
    EXPECT_EQ(13000, PlayerAccount::diamonds);
    EXPECT_EQ("@buff_perfect_2", look->buffText->text);
    Tap(*look->btnBuy);
    EXPECT_EQ(3000, PlayerAccount::diamonds);
    EXPECT_TRUE(WeaponTable::Instance().Find(4012)->IsUnlocked());
}

/// Presses everything but price buttons: on the cards of balls, block sets, ornaments and locked songs, and in windows
/// with gifts, tasks or offers.
TEST_F(Shop, OnlyPriceButtonsSpendDiamonds) {
    PretendWindows();
    // Presses each control below an object that takes clicks, except buttons with the gem icon,
    // which mark a price.
    const auto press = [](const SceneObject& where, std::string_view name) {
        for (auto& control : where.AllBelow<Control>()) {
            const auto* button = control ? dynamic_cast<const Button*>(control.get()) : nullptr;
            const bool hasPrice = button && button->icon == Icon("gem");
            // An earlier press may have destroyed controls that are still in this list, so each
            // reference is checked before use.
            if (!control || !control->Takes(Pointer::Click) || hasPrice) continue;
            // Filled up again before each press, so gifts can't hide a loss. The check allows more
            // than a million but never less.
            PlayerAccount::diamonds = 1'000'000;
            control->Take({.kind = Pointer::Click});
            EXPECT_GE(PlayerAccount::diamonds, 1'000'000) << name << (control ? ": " + control->object().name : "");
        }
    };
    const auto cards = SceneObject::New("cards", UIRoot::Instance().SafeLayer(UILayer::SubWindow));
    // One date in March and one in December, so that the same cards and windows are tried in two
    // seasons.
    for (const int month : {3, 12}) {
        Calendar::Set(Calendar::At(2027, month, 10));
        for (auto* song : SongTable::Instance().ListedAndEventSongs())
            for (const bool afterLevel : {false, true}) {
                if (song->IsUnlocked()) continue; // a tap would start the song
                auto card = UIItemBase::Create<UISongItem>(cards);
                card->afterLevel = afterLevel;
                card->Show(*song);
                press(card->object(), song->Name);
            }
        // Takes any card type with a Show for rewards, so balls, block sets and ornaments share
        // the same steps.
        const auto show = [&]<class Card>(Ref<Card> card, const Reward& what) {
            card->Show(what);
            press(card->object(), Collection::PieceOf(what).name);
        };
        for (auto& row : WeaponTable::Instance().Rows())
            show(UIItemBase::Create<UIEquItem>(cards), {.kind = Reward::Ball, .id = row.Id});
        for (auto& row : BlockTable::Instance().Rows())
            show(UIItemBase::Create<UIEquItem>(cards), {.kind = Reward::Blocks, .id = row.Id});
        for (auto& row : ShopSkinTable::Instance().Rows())
            if (row.position > 0)
                show(UIItemBase::Create<UIShopSkinItem>(cards), {.kind = Reward::Ornament, .id = row.productID});
        for (const char* name : {"XmasGiftWnd", "ChristmasPopUpWnd", "DailyTaskWnd", "GoldFillPopWnd", "LevelUpWnd"})
            press(WindowRegistry::Open(name)->object(), name);
    }
}

TEST_F(Shop, ATapOutsideClosesABoxUnlessItAsksSomething) {
    // Waits first, because a window that has just opened may still ignore taps. The point is 20
    // pixels from both edges, away from the box.
    const auto tapOutside = [] {
        Wait(0.6f);
        for (auto kind : {InputEvent::Press, InputEvent::Release})
            Input::Feed({.kind = kind, .finger = 1, .position = {20, 20}});
        Wait(0.1f);
    };
    for (const char* name : {"GemNotEnoughWnd", "ReceivedTipWnd", "TryWeaponTipsWnd", "ChristmasDescWnd"}) {
        ASSERT_TRUE(WindowRegistry::Open(name)) << log;
        tapOutside();
        EXPECT_FALSE(WindowRegistry::Find(name)) << name;
    }
    // A cancel button makes this box a question, and a stray tap must not answer it.
    MessageBoxWnd::Show(UIRoot::Instance(), {.content = "?", .cancel = "@not_now"});
    tapOutside();
    EXPECT_TRUE(MessageBoxWnd::Instance());
}

TEST_F(Shop, OffersAVideoWheneverDiamondsAreMissing) {
    const SongData& song = *SongTable::Instance().Find(1021);
    // The last case holds exactly the price: nothing is missing, so no video may be offered. One
    // missing diamond is already enough for the offer.
    for (const int missing : {2000, 1, 0}) {
        PlayerAccount::diamonds = TermsOf(song).price - missing;
        Windows::GemNotEnoughWnd.Open({.kind = Reward::Song, .id = song.SongId});
        EXPECT_EQ(missing > 0, GemNotEnoughWnd::Instance()->btnAds->isShown()) << missing;
        GemNotEnoughWnd::Instance()->Close();
    }
}

TEST_F(Shop, SellsSurpriseBallsUntilNoneIsLeft) {
    // One diamond less than a surprise ball costs, so the window opens without its buy button.
    PlayerAccount::diamonds = 499;
    ShopWnd::Open();
    Wait(0.1f);
    Tap(*shop()->btnRandom);
    ASSERT_TRUE(GemNotEnoughWnd::Instance());
    EXPECT_FALSE(GemNotEnoughWnd::Instance()->btnBuy->isShown());
    GemNotEnoughWnd::Instance()->Close();
    PlayerAccount::diamonds = 500;
    Tap(*shop()->btnRandom);
    EXPECT_EQ(500, PlayerAccount::diamonds) << "the first tap only shows the price";
    Wait(1);
    Tap(*GemNotEnoughWnd::Instance()->btnBuy);
    EXPECT_EQ(0, PlayerAccount::diamonds);
    ASSERT_TRUE(DiscoverBallWnd::Instance());
    DiscoverBallWnd::Instance()->Close();
    EXPECT_TRUE(shop()->btnRandom->isShown());
    // Unlocking in the table does not go through the shop, so the message after the loop is needed
    // to make the open page look again.
    for (auto* ball : ShopOffers::Surprises(1)) ball->SetUnlocked();
    Messages::UpdateShop();
    EXPECT_FALSE(shop()->btnRandom->isShown());
}

TEST_F(Shop, ReturnsToTheSongThatThePlayerCameFrom) {
    WindowRegistry::CloseAll();
    OpenLevel(1007);
    Windows::Use(std::make_unique<InstantVideos>());
    Collection::Take({.kind = Reward::Blocks, .id = 5004});
    pilot->object().Destroy(); // the autopilot would start the run at once
    // With a count of 0 the guide would open in front of the prepare window.
    Counters::prepareWindowsShown = 1;
    auto prepare = PrepareWnd::Open();
    Tap(*prepare->btnBall);
    ASSERT_TRUE(shop()) << log;
    // The window is hidden and not closed, so this reference stays good. Both ways back, the
    // button and Escape, have to show the same window again.
    EXPECT_FALSE(prepare->isShown());
    EXPECT_TRUE(shop()->backBar->isShown());
    Tap(*shop()->btnBack);
    EXPECT_FALSE(shop());
    EXPECT_TRUE(prepare->isShown());
    Tap(*prepare->btnBall);
    Wait(0.5f);
    Escape();
    Wait(0.1f);
    EXPECT_TRUE(prepare->isShown());
    Tap(*prepare->tapArea);
    Wait(2);
    EXPECT_TRUE(performance()->IsPlaying());
}

// The two dots clear at different moments: the one for the shop as soon as it opens, the one on
// the offers only when their tab is shown.
TEST_F(Shop, KeepsItsScrollPositionAndClearsItsDots) {
    PlayerAccount::diamonds = 10000;
    EXPECT_TRUE(ShopOffers::HasShopDot());
    ShopWnd::Open();
    EXPECT_FALSE(ShopOffers::HasShopDot());
    EXPECT_TRUE(shop()->offersDot->isActive());
    shop()->list->offset = 700;
    Wait(0.1f);
    shop()->tabMenus->ChangeTab(2);
    EXPECT_FALSE(shop()->offersDot->isActive());
    shop()->tabMenus->ChangeTab(0);
    Wait(0.1f);
    EXPECT_EQ(700, shop()->list->offset);
    // Closes the shop from the offers, so the next one has to return to the balls by itself and
    // still know their offset.
    shop()->tabMenus->ChangeTab(2);
    shop()->Close();
    ShopWnd::Open();
    Wait(0.1f);
    EXPECT_TRUE(shop()->tabMenus->GetToggle(0)->on) << "a new shop starts with the balls";
    EXPECT_EQ(700, shop()->list->offset);
    TurnWheelOn(*shop()->tabMenus->GetToggle(1));
    // The pointer is over a tab and not over the list, and still the offset must grow beyond 700.
    EXPECT_LT(700, shop()->list->offset) << "the wheel works anywhere on the page";
}

TEST_F(Shop, ANewPlayerLevelPutsADotOnItsBall) {
    // Marks everything so far as seen, so the dot that follows can come only from the new level.
    ShopOffers::shopSeenAt = Calendar::Now();
    EXPECT_FALSE(ShopOffers::HasShopDot());
    PlayerAccount::level = 5;
    EXPECT_TRUE(ShopOffers::HasShopDot());
    ShopWnd::Open();
    Wait(0.1f);
    // Finds the first card with a dot, or an empty reference if there is none. It searches anew on
    // each call, since claiming a ball changes the cards.
    const auto marked = [] {
        for (auto& card : shop()->object().AllBelow<UIEquItem>())
            if (card->dot->isActive()) return card;
        return Ref<UIEquItem>();
    };
    ASSERT_TRUE(marked());
    EXPECT_FALSE(ShopOffers::HasShopDot()) << "the player has seen the ball";
    Tap(*marked()->btnClaim);
    EXPECT_EQ(4004, PlayerAccount::ballInUse);
    EXPECT_FALSE(marked() || ShopOffers::HasShopDot());
}

TEST_F(Shop, SeveralVideosPayForDiamondsAndCoins) {
    ShopWnd::Open({Reward::ReviveCoins});
    const int gems = PlayerAccount::diamonds, coins = PlayerAccount::reviveCoins;
    // The cost of an offer is its number of videos, and CountVideo returns true when the last one
    // completes it. A cost of 3 gives false, false, true.
    for (auto& offer : InPurchaseTable::Instance().Rows())
        for (int video = 1; video <= int(offer.cost); ++video)
            EXPECT_EQ(video == int(offer.cost), PromCard::CountVideo(offer)) << offer.productID << video;
    // The offers add up to 140 diamonds and 14 coins.
    EXPECT_EQ(gems + 20 + 40 + 80, PlayerAccount::diamonds);
    EXPECT_EQ(coins + 2 + 4 + 8, PlayerAccount::reviveCoins);
    Tap(*shop()->pageRoot->Below<UIDiamondPromItem>()->btnWatch);
    // The first diamond offer can be used again: one more video adds 20 to the 140.
    EXPECT_EQ(gems + 160, PlayerAccount::diamonds);
}

TEST_F(Shop, ReadingABallsDetailsKeepsHomesOffer) {
    // A list with just the loan greeting, so Next returns either this one or nothing.
    constexpr Arrivals::Greeting greetings[] = {{TryWeaponTipsWnd::Name(), &ShopOffers::OffersLoan, true}};
    // Opened for a certain ball, the window only gives details, so "later" here must not count as
    // declining the loan. Opened without a ball, as below, it does.
    TryWeaponTipsWnd::Open(WeaponTable::Instance().Find(4011))->btnLater->Click();
    EXPECT_TRUE(Arrivals::Next(greetings));
    TryWeaponTipsWnd::Open()->btnLater->Click();
    EXPECT_FALSE(ShopOffers::OffersLoan());
    // Clears the time of the last offer, so the greeting isn't held back merely because it was
    // shown recently.
    ShopOffers::loanOfferedAt = Daily::never;
    EXPECT_FALSE(Arrivals::Next(greetings)) << "players who declined it aren't asked again for a week";
}

TEST_F(Shop, EachVideoLendsABallAndTheLastOneUnlocksIt) {
    auto* buoy = WeaponTable::Instance().Find(4011);
    for (int video = 1; video <= 3; ++video) {
        auto offer = TryWeaponTipsWnd::Open();
        ASSERT_TRUE(offer) << log;
        Wait(0.5f);
        Tap(*offer->btnBorrow);
        EXPECT_EQ(4011, PlayerAccount::ballInUse);
        EXPECT_EQ(video == 3, buoy->IsUnlocked());
        EXPECT_EQ(video < 3, bool(TryWeaponTipsWnd::Instance()));
        // The third video unlocks the ball and closes the window, so the reference is empty and
        // the lines below would have nothing to read.
        if (!offer) break;
        EXPECT_TRUE(offer->countdown->isShown());
        EXPECT_THAT(offer->triesText->text, testing::HasSubstr(video == 1 ? "2 more videos" : "One more video"));
        // a loan also ends if the clock is set back
        Calendar::Set(Calendar::Now() + (video == 1 ? std::chrono::minutes(30) : -std::chrono::days(365)));
        Wait(61); // until the next video is allowed
        // When the loan ends, the player gets back the ball used before it.
        EXPECT_EQ(4001, PlayerAccount::ballInUse);
        EXPECT_TRUE(offer->btnBorrow->isShown());
        offer->Close();
    }
}

} // namespace
