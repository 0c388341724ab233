/*
 * Drives the windows around a level the way a player would: it enters a song, taps through the
 * window before the run, falls, and then answers the revive window or the video break. The tests
 * find each window through its `Instance()`, so a window has to be open before it is tapped, and
 * the waits between steps let it appear. What happened is read from the state of the performance,
 * from the player's account and from which windows are still open.
 */
#include "core/Counters.h"
#include "core/Messages.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "data/SongRecord.h"
#include "dev/QuickStart.h"
#include "engine/input/Input.h"
#include "engine/object/Hooks.h"
#include "engine/object/Scenes.h"
#include "engine/store/Store.h"
#include "level_ui/PrepareWnd.h"
#include "level_ui/ReviveWnd.h"
#include "level_ui/RewardBreakWnd.h"
#include "level_ui/SensitiveWnd.h"
#include "shop/ShopWnd.h"
#include "support/Play.h"

using State = Performance::State;

namespace {

/// A level with its real windows.
struct LevelWindows : Play {
    void Enter(int song) {
        Store::Open(Files::Saves("songroad.db"));
        Counters::prepareWindowsShown = 1; // the guide has been seen
        Counters::revivesOffered = 1;      // skips the first revive window, which has no restart
        QuickStart::Play(song);
        ASSERT_TRUE(WaitUntil([] { return bool(PrepareWnd::Instance()); }, 5)) << log;
        // The window can exist while the loading screen is still on top of it, and a tap would not
        // reach it then.
        ASSERT_TRUE(WaitUntil([] { return !WindowRegistry::Find("LoadingWnd"); }, 2))
            << "the loading screen still covers the window";
        Wait(0.1f);
    }
    void Fall() {
        // The miss is sent as a message instead of steering off the road, so the fall happens at a
        // moment the test chooses.
        Messages::LevelGameMiss();
        ASSERT_TRUE(WaitUntil([] { return bool(ReviveWnd::Instance()); }, 5)) << log;
        Wait(0.1f);
    }
    void EnterAndFall() {
        Enter(1007);
        Tap(*PrepareWnd::Instance()->tapArea);
        // Four seconds into the song still count as near the start, which the test of the title
        // "@once_more" needs.
        Wait(4);
        Fall();
    }
    static void Feed(InputEvent::Kind kind, int finger, const Control& on) {
        // No time passes here, so a caller can feed the events of two fingers before the next
        // frame.
        Input::Feed({.kind = kind, .finger = finger, .position = Canvas::ToPixels(on.rect().inCanvas().middle())});
    }
    /// Presses two controls at the same time.
    void TapBoth(const Control& one, const Control& other) {
        // Both presses come before the first wait and both releases after it, so the controls are
        // held together for 0.05 s. `one` is fed first in each round, which makes it the button
        // that was pressed first.
        for (auto kind : {InputEvent::Press, InputEvent::Release}) {
            Feed(kind, 1, one);
            Feed(kind, 2, other);
            Wait(0.05f);
        }
    }
};

} // namespace

TEST_F(LevelWindows, AFallNearTheStartOffersAnotherRun) {
    EnterAndFall();
    const auto window = ReviveWnd::Instance();
    EXPECT_EQ("@once_more", window->title->text);
    EXPECT_GT(window->btnRetry->rect().size().y, window->btnContinue->rect().size().y) << "it is the larger button";
}

TEST_F(LevelWindows, OnePressStartsTheRunAndSteers) {
    Enter(1007);
    const Touch& area = *PrepareWnd::Instance()->tapArea;
    Feed(InputEvent::Press, 1, area);
    // A second finger on the same area, before any frame has passed, must neither stop the run
    // from starting nor take the steering from finger 1.
    Feed(InputEvent::Press, 2, area);
    Wait(0.5f);
    EXPECT_FALSE(PrepareWnd::Instance());
    EXPECT_TRUE(performance()->IsPlaying());
    const float before = game()->run.x;
    // Finger 1 was never lifted, so the press that started the run has to serve for steering as
    // well.
    Input::Feed({.kind = InputEvent::Move, .finger = 1, .position = {500, 300}});
    Wait(0.3f);
    EXPECT_GT(game()->run.x, before + 1);
}

TEST_F(LevelWindows, TheModeButtonsChooseTheMode) {
    Enter(1007);
    auto window = PrepareWnd::Instance();
    // With a best score in one mode only, the label shows whose record it reads: "200" for endless
    // and "0" for the other two.
    RecordOf(*game()->level.song).best(SongData::Endless) = 200;
    auto expect = [&](SongData::Mode mode, const char* when) {
        EXPECT_EQ(mode, game()->run.round.mode) << when;
        // The mode is also the index of its button, with normal, hard and endless at 0, 1 and 2.
        // Checking all three shows that the old button goes off when another goes on.
        for (int i = 0; i < 3; ++i) EXPECT_EQ(i == mode, window->mode[size_t(i)]->on) << when;
        EXPECT_EQ(mode == SongData::Endless ? "200" : "0", window->bestScore->text) << when;
    };
    expect(SongData::Normal, "at first");
    Tap(*window->mode[1]);
    expect(SongData::Hard, "hard");
    Tap(*window->mode[2]);
    expect(SongData::Hard, "endless runs are locked");
    // One finished star task unlocks endless runs, so the same tap that did nothing before now
    // works.
    PlayerAccount::starTasksDone = 1;
    Tap(*window->mode[2]);
    expect(SongData::Endless, "endless");
    Tap(*window->mode[0]);
    expect(SongData::Normal, "normal again");
}

TEST_F(LevelWindows, DisabledFeaturesHaveNoButton) {
    // Both are off before the level opens, so the window appears without these buttons. Hard mode
    // depends on neither and has to stay.
    Switches::Now().endlessFeature = Switches::Now().shopFeature = false;
    Enter(1007);
    auto window = PrepareWnd::Instance();
    EXPECT_TRUE(window->mode[SongData::Hard]->object().isShown());
    EXPECT_FALSE(window->mode[SongData::Endless]->object().isShown());
    EXPECT_FALSE(window->btnBall->object().isShown());
}

TEST_F(LevelWindows, TheBallButtonIsOnTheChosenSide) {
    Enter(1007);
    auto window = PrepareWnd::Instance();
    // Reads the position anew at each call, because the button moves while its window stays open.
    // Canvas x is negative on the left.
    const auto ball = [&] { return window->btnBall->rect().inCanvas().middle().x; };
    EXPECT_LT(ball(), -300);
    // The button starts on the left, so going right first makes each pass move it.
    for (bool isOnRight : {true, false}) {
        Tap(*window->btnSensitivity);
        Wait(0.5f);
        Tap(*SensitiveWnd::Instance()->ballOnRight);
        Tap(*SensitiveWnd::Instance()->btnClose);
        Wait(0.5f);
        // Both comparisons are needed. In the second pass, a button stuck at x = 0 would satisfy
        // the first one, since 0 > 300 is false as expected, and only the second would notice it.
        EXPECT_EQ(isOnRight, ball() > 300);
        EXPECT_EQ(!isOnRight, ball() < -300);
    }
}

TEST_F(LevelWindows, TheBallButtonLeadsToTheBallInUse) {
    Enter(1007);
    auto& ball = *WeaponTable::Instance().Find(4003);
    ball.SetUnlocked();
    // The window is already open at this point, so its model has to catch up with the new ball by
    // the time the shop closes.
    PlayerAccount::ballInUse = ball.Id;
    const auto window = PrepareWnd::Instance();
    Tap(*window->btnBall);
    Wait(0.5f);
    const auto shop = ShopWnd::Instance();
    ASSERT_TRUE(shop);
    const auto cards = shop->pageRoot->AllBelow<UIEquItem>();
    const auto card = std::ranges::find_if(cards, [&](auto& one) { return one->piece().what.id == ball.Id; });
    ASSERT_NE(cards.end(), card);
    // The shop has to scroll to the card by itself: the middle of the card may be at most 300
    // units above or below the middle of the list.
    EXPECT_NEAR(shop->list->rect().inCanvas().middle().y, (*card)->rect().inCanvas().middle().y, 300);
    shop->Close();
    EXPECT_EQ(ball.Model(), window->ballModel->ball);
}

TEST_F(LevelWindows, TheRunContinuesInTimeAfterAVideo) {
    // The second pass closes the revive window while the video is still running. The reward must
    // bring the run back all the same.
    for (bool closesWindow : {false, true}) {
        EnterAndFall();
        Tap(*ReviveWnd::Instance()->btnContinue);
        ASSERT_TRUE(RewardBreakWnd::Instance()) << log;
        // The run is still fallen 4.5 s after the tap, and a second later both windows are gone,
        // so the video takes about 5 s.
        Wait(4.5f);
        EXPECT_EQ(State::Fallen, performance()->state);
        if (closesWindow) ReviveWnd::Instance()->Close();
        Wait(1);
        EXPECT_FALSE(RewardBreakWnd::Instance() || ReviveWnd::Instance());
        ASSERT_TRUE(WaitUntil([] { return performance()->IsPlaying(); }, 5)) << "the run continues after the video";
        Wait(2);
        ExpectInTime("revived");
        Loop::Reset();
    }
}

TEST_F(LevelWindows, ClosingTheVideoRestartsTheCountdown) {
    EnterAndFall();
    // This setting keeps its number in `DefaultHitSoundData`. With 60, a second video is refused
    // for a minute after the first.
    RemoteDataTable::Instance().Find(RemoteDataTable::SecondsBetweenVideos)->DefaultHitSoundData = 60;
    Wait(2);
    Tap(*ReviveWnd::Instance()->btnContinue);
    Wait(1);
    Tap(*RewardBreakWnd::Instance()->btnClose);
    // The fall was more than 7 s ago by the end of this wait, but the countdown began again when
    // the video was closed, so the window is still there.
    Wait(4.5f);
    ASSERT_TRUE(ReviveWnd::Instance());
    Tap(*ReviveWnd::Instance()->btnContinue); // too early for another video
    // The refused tap gives new time too: the run is undecided 4.5 + 4.5 = 9 s after the video was
    // closed, and over one second later.
    Wait(4.5f);
    EXPECT_EQ(State::Fallen, performance()->state);
    Wait(1);
    EXPECT_FALSE(ReviveWnd::Instance());
    EXPECT_EQ(State::Over, performance()->state);
}

TEST_F(LevelWindows, ACoinBuysOneRevive) {
    EnterAndFall();
    ReviveWnd::Instance()->Close();
    // The coins are set before the window opens again, so it starts with 3 of them.
    PlayerAccount::reviveCoins = 3;
    auto window = ReviveWnd::Open();
    Wait(1);
    int revives = 0;
    Messages::LevelRevive.Add(*game(), [&] { ++revives; });
    TapBoth(*window->btnReviveCoin, *window->btnContinue);
    // Long enough for a video of about 5 s to pay as well, if the second button had counted. One
    // revive and 3 - 1 = 2 coins show that it didn't.
    Wait(6);
    EXPECT_EQ(1, revives);
    EXPECT_EQ(2, PlayerAccount::reviveCoins);
    EXPECT_FALSE(RewardBreakWnd::Instance());
    EXPECT_TRUE(performance()->IsPlaying());
}

TEST_F(LevelWindows, AReviveWaitsWhileTheGameIsInTheBackground) {
    for (bool watchesVideo : {false, true}) {
        EnterAndFall();
        if (watchesVideo) Tap(*ReviveWnd::Instance()->btnContinue);
        Hooks::Focus(false);
        // Much longer than the countdown and the video. Without a video the run must still be
        // fallen, because time stood still for the window; after one it must be paused and not
        // play on unseen.
        Wait(30);
        Hooks::Focus(true);
        EXPECT_EQ(watchesVideo ? State::Paused : State::Fallen, performance()->state);
        Loop::Reset();
    }
}

TEST_F(LevelWindows, ANewResultIgnoresPressesAtFirst) {
    EnterAndFall();
    ASSERT_TRUE(WaitUntil([] { return !ReviveWnd::Instance(); }, 8)) << log;
    Wait(0.8f);
    // Nothing can be pressed 0.8 s after the revive window has gone, so a late tap meant for that
    // window can't choose something in the result. After 1.8 s the buttons work.
    EXPECT_TRUE(Reachable().empty()) << "the result has just appeared";
    Wait(1);
    EXPECT_FALSE(Reachable().empty());
}

TEST_F(LevelWindows, OnlyTheFirstOfTwoPressedButtonsCounts) {
    // The buttons are pointers to members because each pass opens a new window, and they are
    // applied to the window of that pass. In the last pair, the state stays `Fallen` while the
    // video runs; if giving up had counted, it would be `Over`.
    const struct {
        Ref<Button> ReviveWnd::*one, ReviveWnd::*other;
        std::function<bool()> hasWorked;
    } pairs[] = {
        {&ReviveWnd::btnRetry, &ReviveWnd::btnGiveUp, [] { return performance()->state == State::Waiting; }},
        {&ReviveWnd::btnGiveUp, &ReviveWnd::btnRetry, [] { return performance()->state == State::Over; }},
        {&ReviveWnd::btnContinue, &ReviveWnd::btnGiveUp, [] { return performance()->state == State::Fallen; }},
    };
    for (auto& [one, other, hasWorked] : pairs) {
        EnterAndFall();
        auto window = ReviveWnd::Instance();
        Wait(0.5f);
        TapBoth(*((*window).*one), *((*window).*other));
        EXPECT_TRUE(hasWorked());
        WindowRegistry::CloseAll();
        Loop::Reset();
    }
}
