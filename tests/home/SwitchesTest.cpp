/*
 * Turns one switch at a time on and off, starts the game anew for each state, and checks that a
 * visible part of the feature comes and goes with it. A table pairs a pointer to the switch with a
 * function that looks for the part, and that function may itself open windows, feed input or start
 * a run. A second test plays a level to check a switch that works the other way round: setting it
 * hides a guide.
 */
#include "core/Switches.h"

#include "content/Collection.h"
#include "core/Counters.h"
#include "core/Daily.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "dev/QuickStart.h"
#include "engine/input/Input.h"
#include "events/GreetingWnds.h"
#include "events/UIChristmasTimeLeft.h"
#include "events/XmasGiftWnd.h"
#include "home/DIYSongRows.h"
#include "home/MainUIWnd.h"
#include "home/UIInsertItem.h"
#include "home/UIMainMenu.h"
#include "services/EventLog.h"
#include "settings/ProfileWnd.h"
#include "settings/SettingWnd.h"
#include "support/Play.h"
#include "ui/UIResourceBar.h"

namespace {

struct SwitchesTest : Play {
    static MainUIWnd& home() { return *MainUIWnd::Instance(); }

    // Opens a tab of the home window, scrolls its list to `offset` and looks for a row of the
    // given type below the list. The tab's number is also the index into `lists`, so both must
    // keep the same order. The two steps let the list build its rows for the new offset before the
    // search.
    template <class Row>
    static bool Has(int tab, float offset = 0) {
        home().tabMenus->ChangeTab(tab);
        const Ref<InfiniteScroll> lists[] = {home().allSongs, home().hotSongs, home().favouriteSongs,
                                             home().festivalSongs};
        lists[tab]->scroll().offset = offset;
        Step();
        Step();
        return bool(lists[tab]->object().Below<Row>());
    }
};

TEST_F(SwitchesTest, EachSwitchHidesAllPartsOfItsFeature) {
    const struct {
        const char* what;
        // A pointer to a member lets one loop flip a different switch for each row.
        bool Switches::* member;
        std::function<bool()> isThere;
    } rows[] = {
        {"own songs on All", &Switches::diyFeature, [] { return Has<DIYSongTipsItem>(0); }},
        {"own songs on Favourites", &Switches::diyFeature, [] { return Has<DIYSongTipsItem>(2); }},
        {"a dropped file", &Switches::diyFeature,
         [this] {
             Input::Feed({.kind = InputEvent::File, .text = folder.path / "song.mp3"});
             Step();
             // The answer is read before the wait, so nothing that happens to the window in that
             // half second can change it.
             const bool isTaken = bool(WindowRegistry::Find("DIYSearchWnd"));
             Wait(0.5f);
             return isTaken;
         }},
        {"endless runs as a star task", &Switches::endlessFeature,
         [] { return home().starTask->nameText->text == "@star_task_1_name"; }},
        {"best runs in the profile", &Switches::LeaderboardFeature,
         [] { return ProfileWnd::Open()->bestRuns->isShown(); }},
        {"best runs of the festival", &Switches::LeaderboardFeature,
         [] {
             // `Has` must come first: it opens the festival tab, and only if it finds the row may
             // the right side use it without a check.
             return Has<UIChristmasTimeLeft>(3) && home().object().Below<UIChristmasTimeLeft>()->btnRank->isShown();
         }},
        {"best runs next to the festival's gifts", &Switches::LeaderboardFeature,
         [] { return XmasGiftWnd::Open()->btnRank->isShown(); }},
        {"a ball among the songs", &Switches::needInsertCard, [] { return Has<UIInsertItem>(0, 1300); }},
        {"star tasks", &Switches::StarTaskFeature, [] { return home().starTask->isShown(); }},
        {"the prize cards", &Switches::prizeCardFeature, [] { return home().prizeCard->isShown(); }},
        {"a region's songs", &Switches::SongDataTable, [] { return SongTable::Instance().TableName() != "songs"; }},
        {"the shop among the tabs", &Switches::shopFeature,
         [] { return UIRoot::Instance().MainMenu()->Get<UIMainMenu>()->toggles[UIMainMenu::Shop]->isShown(); }},
        {"the shop next to the diamonds", &Switches::shopFeature,
         [] { return UIRoot::Instance().ResourceBar()->Get<UIResourceBar>()->gems->object().Find("plus")->isShown(); }},
        {"the shop next to the ball", &Switches::shopFeature,
         [] {
             home().btnBall->Click();
             return bool(WindowRegistry::Find("ShopWnd"));
         }},
        {"a welcome after a week", &Switches::returningPlayerFeature,
         [] {
             Daily::daysAway = 7;
             return BackWnd::IsDue();
         }},
        {"a ball hidden on the road", &Switches::DiscoverBall,
         [this] {
             PlayerAccount::starTasksDone = 2;
             Counters::levelsStarted = 4; // the next run hides a ball, like every third run
             QuickStart::Play(1007);
             return WaitUntil([] { return bool(game()); }, 10) && game()->run.round.hiddenBall > 0;
         }},
        {"unknown balls in the shop", &Switches::DiscoverBall,
         [] { return Collection::PieceOf({.kind = Reward::Ball, .id = 4028}).isUnknown; }},
        {"the event log", &Switches::EventLog,
         [this] {
             const auto file = folder.path / "events.log";
             // An events file from earlier would make the test succeed without any logging, so it
             // has to go before the call.
             Files::Remove(file);
             EventLog::Add("something");
             return Files::Exists(file);
         }},
        {"the rating button", &Switches::ratingFeature, [] { return SettingWnd::Open()->btnRateUs->isShown(); }},
    };
    // The state with the switch on comes first and shows that the part can be found at all.
    // Without it, a part that never appears would pass as hidden.
    for (auto& row : rows)
        for (const bool isOn : {true, false}) {
            Start([&] {
                Tutorial::Skip();
                // A fixed day in December keeps the festival's rows independent of the real date.
                Calendar::Set(Calendar::At(2026, 12, 10, 12));
                // The shop has an address in both states, so only the switch can decide whether
                // its buttons are there.
                Switches::Now().addressShop = "https://songroad.example/shop";
                Switches::Now().*row.member = isOn;
            });
            // `home()` follows the instance without a check, so the test has to stop here if the
            // home window is missing.
            ASSERT_TRUE(MainUIWnd::Instance());
            EXPECT_EQ(isOn, row.isThere()) << row.what;
        }
    WasLogged("song.mp3"); // the dropped file doesn't exist
}

// Plays a level twice and lifts both the mouse and a finger in each. Of the four combinations,
// only finger 1 with `showsGuide` set may open the guide.
TEST_F(SwitchesTest, LiftingAFingerOpensAGuideUnlessSwitchedOff) {
    for (const bool showsGuide : {true, false}) {
        Start([] { Tutorial::Skip(); });
        Counters::prepareWindowsShown = 1; // skips the guide that opens before the run
        QuickStart::Play(1007);
        ASSERT_TRUE(WaitUntil([] { return bool(WindowRegistry::Find("PrepareWnd")); }, 10));
        // This switch is inverted: true keeps the guide away.
        Switches::Now().ISCopyTableChannel = !showsGuide;
        // The prepare window has to be open before it is closed here, hence the wait above. The
        // message then starts the level without a tap on a button.
        WindowRegistry::CloseAll();
        Messages::LevelStart();
        ASSERT_TRUE(WaitUntil([] { return performance()->IsPlaying(); }, 5));
        for (const int finger : {0, 1}) { // 0 is the mouse
            Input::Feed({.kind = InputEvent::Press, .finger = finger, .position = {300, 300}});
            Step();
            Input::Feed({.kind = InputEvent::Release, .finger = finger, .position = {300, 300}});
            Step();
            Step();
            EXPECT_EQ(showsGuide && finger > 0, bool(WindowRegistry::Find("GuideNewWnd")));
        }
    }
}

} // namespace
