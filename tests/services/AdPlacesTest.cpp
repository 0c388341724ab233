/*
 * Plays through visits to the game and checks at which moments an ad window is open. AdPlaces::Ad
 * names that window, and the tests compare the name with what the switches, the time since the
 * last ad and the player's absence call for. The steps of a test build on each other, so each wait
 * helps decide whether the next ad is allowed.
 */
#include "core/Counters.h"
#include "core/Daily.h"
#include "core/PrefsStore.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "engine/object/Hooks.h"
#include "events/GreetingWnds.h"
#include "flow/GameFlowManager.h"
#include "home/MainUIWnd.h"
#include "level_ui/PrepareWnd.h"
#include "services/OpenAdManager.h"
#include "support/Play.h"

namespace {

struct AdPlaces : Play {
    /// Returns the name of the window that is showing an ad, or "".
    static std::string Ad() {
        // If several are open, the first in this order is named. A later name therefore also
        // proves that the windows before it have closed.
        for (auto* one : {"InterstitialWaitingWnd", "RewardBreakWnd", "BannerBgWnd"})
            if (WindowRegistry::Find(one)) return one;
        return "";
    }
};

TEST_F(AdPlaces, AdsOnlyAppearWhereASwitchAllowsThem) {
    for (const bool isOn : {false, true}) {
        SCOPED_TRACE(isOn);
        // With the switches off each ad is expected to be missing, so one course of play serves
        // both rounds.
        const auto expected = [=](const char* what) { return isOn ? what : ""; };
        Start([=] {
            Tutorial::Skip();
            Counters::prepareWindowsShown = 1;                // the guide has been seen
            PrefsStore::SetInt("WelldoneOrNewbiesReward", 7); // the first gifts have been taken
            // This must be a reference, because changes to a copy wouldn't reach the game.
            auto& now = Switches::Now();
            now.HasInGameADS = now.BannerAdShow = now.Ad_Show_BackMain = now.Ad_Show_SwitchTab = isOn;
        });
        EXPECT_EQ("", Ad());
        GameFlowManager::EnterGame({.song = SongTable::Instance().Find(1007)});
        EXPECT_EQ(expected("BannerBgWnd"), Ad());
        ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 10));
        EXPECT_EQ(expected("BannerBgWnd"), Ad()) << "the banner stays until the level has loaded";
        ASSERT_TRUE(WaitUntil([] { return !WindowRegistry::Find("LoadingWnd"); }, 10));
        Tap(*PrepareWnd::Instance()->tapArea);
        EXPECT_TRUE(performance()->IsPlaying()) << "the banner takes no touches";
        Wait(1);
        EXPECT_EQ("", Ad());
        Messages::LevelPause();
        Wait(1);
        EXPECT_EQ(expected("BannerBgWnd"), Ad());
        Messages::LevelResume();
        Wait(0.5f);
        EXPECT_EQ("", Ad()) << "the song is about to continue";
        game()->EndRun();
        Wait(3);
        EXPECT_EQ("", Ad());
        GameFlowManager::GoHome();
        ASSERT_TRUE(WaitUntil([] { return bool(MainUIWnd::Instance()); }, 5));
        // The waiting window gives way to the ad within 1.5 seconds, and the ad gets 6 more to
        // end. So the shop first opens about 7.5 seconds from here, too soon for another ad, and
        // the second time after more than 60.
        EXPECT_EQ(expected("InterstitialWaitingWnd"), Ad());
        Wait(1.5f);
        EXPECT_EQ(expected("RewardBreakWnd"), Ad());
        Wait(6);
        Windows::ShopWnd.Open();
        EXPECT_EQ("", Ad()) << "there is only one ad a minute";
        Windows::ShopWnd.Close();
        Wait(60);
        Windows::ShopWnd.Open();
        EXPECT_EQ(expected("InterstitialWaitingWnd"), Ad());
    }
}

TEST_F(AdPlaces, NoInterstitialComesBeforeAGreeting) {
    Start([] {
        Tutorial::Skip();
        Counters::prepareWindowsShown = 1;                // the guide has been seen
        PrefsStore::SetInt("WelldoneOrNewbiesReward", 7); // the first gifts have been taken
        Switches::Now().Ad_Show_BackMain = true;
    });
    for (const bool isGreeted : {true, false}) {
        GameFlowManager::EnterGame({.song = SongTable::Instance().Find(1007)});
        ASSERT_TRUE(WaitUntil([] { return game() && !WindowRegistry::Find("LoadingWnd"); }, 10));
        Tap(*PrepareWnd::Instance()->tapArea);
        Wait(1);
        game()->EndRun();
        Wait(3);
        // Seven days away bring up BackWnd on the way home, so this must be set before GoHome.
        Daily::daysAway = isGreeted ? 7 : 0;
        GameFlowManager::GoHome();
        ASSERT_TRUE(WaitUntil([] { return bool(MainUIWnd::Instance()); }, 5));
        Step();
        EXPECT_EQ(isGreeted ? "" : "InterstitialWaitingWnd", Ad());
        Wait(1.5f);
        EXPECT_EQ(isGreeted, bool(WindowRegistry::Find("BackWnd")));
        BackWnd::Name().Close();
        Wait(60); // until the next interstitial is allowed
    }
}

TEST_F(AdPlaces, ReturningPlayersSeeAnInterstitial) {
    const auto start = [this](bool isOff) {
        Start([=] {
            Tutorial::Skip();
            Switches::Now().OffOpenAD = isOff;
        });
    };
    // Looks at once, then waits until the ad is over, so that it can't be mistaken for the next
    // one.
    const auto seesAd = [] {
        const bool sees = Ad() == "RewardBreakWnd";
        Wait(6);
        return sees;
    };
    // Moves the calendar while the game is paused, so an absence of ten minutes needs no waiting.
    const auto seesAdAfter = [&](int seconds) {
        Calendar::Set(Calendar::Now());
        Hooks::Pause(true);
        Calendar::Set(Calendar::Now() + std::chrono::seconds(seconds));
        Hooks::Pause(false);
        return seesAd();
    };
    start(true);
    EXPECT_FALSE(seesAdAfter(600)) << "these ads are switched off";
    start(false);
    EXPECT_FALSE(seesAd()) << "the first ad is skipped";
    EXPECT_TRUE(seesAdAfter(1));
    // One return uses this up; if it still held, the return after 12 seconds below would bring no
    // ad either. The limit for an absence at this point lies between 8 and 12 seconds.
    OpenAdManager::isSentAway = true;
    EXPECT_FALSE(seesAdAfter(600)) << "there is no ad after the game opened a web page";
    EXPECT_FALSE(seesAdAfter(8));
    EXPECT_TRUE(seesAdAfter(12));
    // The skip of the first ad was used up above, and starting again doesn't bring it back.
    start(false);
    EXPECT_TRUE(seesAd()) << "an ad follows the start of the game";
}

} // namespace
