/*
 * Runs the whole game and drives it with the developers' tools: the command window, sample
 * windows, house ads and text commands. Each test starts the game or opens a level, sends keys,
 * taps or a command line, waits while the game runs, and then looks at windows, scene objects or
 * the account. The waits are part of the checks, because many results appear only after a delay or
 * a countdown.
 */
#include "dev/CheatWnd2.h"

#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "dev/Cheats.h"
#include "dev/DeveloperBar.h"
#include "dev/ShakeSettings.h"
#include "dev/WindowSample.h"
#include "engine/input/Input.h"
#include "engine/object/Hooks.h"
#include "engine/object/Scenes.h"
#include "engine/render/View.h"
#include "engine/time/Time.h"
#include "engine/ui/Button.h"
#include "services/Video.h"
#include "support/Play.h"
#include "world/CameraShake.h"

#include <SDL_keycode.h>

namespace {

struct Workshop : Play {
    // The pause gives the game time to handle the key before the test looks at the result.
    static void Press(int key) {
        PressKey(key);
        Wait(0.1f);
    }
};

TEST_F(Workshop, OpensForDevelopersAndFindsWindows) {
    Start([] { Tutorial::Skip(); });
    // The key must do nothing until the developer bar is shown.
    Press(SDLK_F1);
    EXPECT_FALSE(CheatWnd2::Instance());
    DeveloperBar::Show();
    Press(SDLK_F1);
    ASSERT_TRUE(CheatWnd2::Instance());
    // Part of a name in lower case is enough to find ProfileWnd. Opening it also closes the
    // command window.
    Input::Feed({.kind = InputEvent::Text, .text = "profilew"});
    Press(SDLK_RETURN);
    EXPECT_FALSE(CheatWnd2::Instance());
    EXPECT_TRUE(WindowRegistry::Find("ProfileWnd"));
}

TEST_F(Workshop, OpensEveryWindow) {
    Start([] { Tutorial::Skip(); });
    for (auto* type : ComponentType::AllOf<Window>()) {
        const std::string name(type->name);
        if (!Files::Exists(Files::Assets("templates/" + name + ".json")))
            continue; // other tests register their own windows
        WindowSample::Open(name);
        // The name is waited for, as a window may take a while to appear. Closing everything
        // afterwards keeps one window from hiding or blocking the next.
        EXPECT_TRUE(WaitUntil([&] { return bool(WindowRegistry::Find(name)); }, 5)) << name;
        Wait(0.2f);
        WindowRegistry::CloseAll();
    }
}

TEST_F(Workshop, ShowingASampleDoesNotChangeTheSaves) {
    for (const char* window : {"ShopWnd", "ReviveWnd"}) { // one from the home screen, one that needs a level
        Start([] {
            Tutorial::Skip();
            PlayerAccount::diamonds = 12345;
            PlayerAccount::reviveCoins = 12345;
        });
        WindowSample::Open(window);
        EXPECT_TRUE(WaitUntil([&] { return bool(WindowRegistry::Find(window)); }, 5));
        // Gives the sample time to change and save something. The Start that follows has no setup,
        // so it shows what the saves really hold.
        Wait(2);
        Start();
        EXPECT_EQ(12345, PlayerAccount::diamonds) << window;
        EXPECT_EQ(12345, PlayerAccount::reviveCoins) << window;
    }
}

TEST_F(Workshop, AVideoOfferPaysUnlessThePlayerDeclines) {
    const struct {
        const char* what;
        const char* button;
        float waitSeconds; ///< until the offer has closed
        int pays;
    } cases[] = {{"no answer means yes", "", 3.2f, 30}, {"yes", "btnConfirm", 0.1f, 30}, {"no", "btnClose", 0.1f, 0}};
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        Start([] { Tutorial::Skip(); });
        const int diamonds = PlayerAccount::diamonds;
        // The offer is a handle that turns false when its window closes, so it can still be tested
        // after that.
        auto offer = WindowRegistry::Open("ConfirmShowAdWnd");
        Wait(1);
        EXPECT_FALSE(WindowRegistry::Find("RewardBreakWnd"));
        if (*one.button) Tap(*offer->object().Find(one.button)->Get<Button>());
        // One second has already passed, so the case without an answer allows 4.2 seconds in total
        // before the offer must have accepted by itself.
        Wait(one.waitSeconds);
        EXPECT_FALSE(offer);
        EXPECT_EQ(one.pays > 0, bool(WindowRegistry::Find("RewardBreakWnd")));
        // The video has to end first, as the diamonds are paid after it.
        Wait(6);
        EXPECT_EQ(diamonds + one.pays, PlayerAccount::diamonds);
    }
}

TEST_F(Workshop, AnInterstitialPaysNothingAndCountsForNoTask) {
    Start([] { Tutorial::Skip(); });
    const int diamonds = PlayerAccount::diamonds;
    int watched = 0;
    Video::Watched.Add(UIRoot::Instance(), [&] { ++watched; });
    auto ring = WindowRegistry::Open("InterstitialWaitingWnd");
    // The ring must still be there after 0.8 seconds and be gone after 1.2, with the video in its
    // place.
    Wait(0.8f);
    EXPECT_TRUE(ring);
    Wait(0.4f);
    EXPECT_FALSE(ring);
    EXPECT_TRUE(WindowRegistry::Find("RewardBreakWnd"));
    Wait(6);
    EXPECT_FALSE(WindowRegistry::Find("RewardBreakWnd"));
    EXPECT_EQ(diamonds, PlayerAccount::diamonds);
    EXPECT_EQ(0, watched) << "the video doesn't count for a task";
}

TEST_F(Workshop, HouseAdsShowTheHighestPayingVideoLoadedSoFar) {
    Start([] { Tutorial::Skip(); });
    EXPECT_TRUE(Cheats::Run("network"));
    auto asker = SceneObject::New("asker");
    int rewards = 0;
    // After one second the cheap video is the one that has loaded. A minute later the expensive
    // one is ready too and must be preferred.
    for (const auto [waitSeconds, unit] : {std::pair(1.0f, "cheap"), {60.0f, "expensive"}}) {
        Wait(waitSeconds);
        Video::Ask(*asker, RewardAdType::FreeDiamonds, "test", {.pay = [&] { ++rewards; }});
        Wait(6);
        // The log keeps the lines of the first round as well, so each round looks for its own
        // unit. The pattern can't run past a line break, which ties the event and the unit to the
        // same line.
        EXPECT_THAT(Files::Read(folder.path / "events.log").value(),
                    testing::ContainsRegex(fmt::format("adv_show_open[^\n]*{} video", unit)));
    }
    EXPECT_EQ(2, rewards);
}

TEST_F(Workshop, UnlockingAGroupOpensTheLevelUpWindow) {
    Start([] { Tutorial::Skip(); });
    EXPECT_TRUE(Cheats::Run("group 2"));
    EXPECT_TRUE(WindowRegistry::Find("LevelUpWnd"));
}

// The window already holds the run, so losing focus must not add a pause window on top. Closing it
// has to let the run go on.
TEST_F(Workshop, LosingFocusWhileItIsOpenShowsNoPauseWindow) {
    OpenLevel(1007);
    Messages::LevelStart();
    Wait(3);
    CheatWnd2::Open();
    Hooks::Focus(false);
    Hooks::Focus(true);
    EXPECT_FALSE(windows.contains("PauseWnd"));
    CheatWnd2::Instance()->Close();
    EXPECT_TRUE(performance()->IsPlaying());
}

TEST_F(Workshop, HoldsARunAndChangesIt) {
    OpenLevel(1007);
    Messages::LevelStart();
    Wait(0.5f);
    // Opening the window during this countdown is the difficult case. After 4 seconds the run must
    // still be held, so the countdown may not release it behind the window.
    performance()->Resume(); // counting down
    const auto workshop = CheatWnd2::Open();
    Wait(4);
    EXPECT_EQ(Performance::State::Held, performance()->state);
    // One line can hold several commands, separated by commas. Running it also lets the run
    // continue. The scale is given in percent, so 60 becomes 0.6.
    workshop->command->Set("cheat, time 0.5, scale 60");
    workshop->RunCommand();
    Wait(0.1f);
    EXPECT_TRUE(performance()->IsPlaying());
    EXPECT_TRUE(game()->run.steersItself);
    EXPECT_EQ(0.5f, Time::scale);
    EXPECT_EQ(0.6f, View::scale());
}

TEST_F(Workshop, PartsOfARunningLevelCanBeHidden) {
    OpenLevel(1007);
    Messages::LevelStart();
    // The number chooses what is hidden: 1 hides the scenery but not the trail, 7 hides both, and
    // 0 brings both back. The run must survive every change.
    for (auto [line, scenery, trail] :
         {std::tuple("bare 1", false, true), {"bare 7", false, false}, {"bare 0", true, true}}) {
        EXPECT_TRUE(Cheats::Run(line));
        Wait(3);
        EXPECT_EQ(scenery, Scenes::Find("scenery")->isActive()) << line;
        EXPECT_EQ(trail, Scenes::Find("trail")->isActive()) << line;
    }
    EXPECT_TRUE(performance()->IsPlaying());
}

TEST_F(Workshop, ATunedCameraShakeStaysUntilReset) {
    // Looks the object up on each use, because the level is opened twice and a pointer from the
    // first one must not be kept.
    const auto shake = [] { return Scenes::Any<CameraShake>(); };
    OpenLevel(1007);
    shake()->shakeAmount = 0.7f;
    ShakeSettings::Save();
    OpenLevel(1007);
    // The tuned value is saved by now, but the developer bar isn't shown yet, so the reopened
    // level must use its normal shake.
    EXPECT_NE(0.7f, shake()->shakeAmount) << "only developers see the tuned shake";
    DeveloperBar::Show();
    Messages::LevelStart();
    Wait(0.1f);
    performance()->SetState(Performance::State::Waiting);
    EXPECT_EQ(0.7f, shake()->shakeAmount);
    ShakeSettings::Reset();
    // A newly made CameraShake supplies the default, so this check still holds when the default is
    // changed.
    EXPECT_EQ(CameraShake().shakeAmount, shake()->shakeAmount);
}

TEST_F(Workshop, TheAdCardCanBeMovedAndResized) {
    Start([] { Tutorial::Skip(); });
    // "card height" moves the card up or down and doesn't stretch it: 40 ends up in its y
    // position, while "card size" sets the scale in all directions.
    EXPECT_TRUE(Cheats::Run("card size 0.5, card height 40"));
    const auto card = WindowRegistry::Find("BannerBgWnd")->object().Find("card");
    EXPECT_TRUE(card->isShown());
    EXPECT_EQ(vec3(0.5f), card->scale);
    EXPECT_EQ(40, card->position.y);
}

TEST_F(Workshop, GivesBallsBeforeSongs) {
    Start([] { Tutorial::Skip(); });
    auto& balls = WeaponTable::Instance();
    // The order matters: 4013 is given before 4004, although its ID is higher. The third gift
    // finds no further ball to give and opens a song.
    for (const int ball : {4013, 4004}) {
        EXPECT_FALSE(balls.Find(ball)->IsUnlocked());
        EXPECT_TRUE(Cheats::Run("gift"));
        EXPECT_TRUE(balls.Find(ball)->IsUnlocked()) << ball;
    }
    const int unlocked = SongTable::Instance().CountUnlocked();
    EXPECT_TRUE(Cheats::Run("gift"));
    EXPECT_EQ(unlocked + 1, SongTable::Instance().CountUnlocked());
}

TEST_F(Workshop, DeletingAllSavesIncludesTheCurrentRun) {
    OpenLevel(1007);
    Messages::LevelStart();
    // Lets the run go on long enough to have progress of its own that could be saved.
    Wait(20);
    PlayerAccount::diamonds = 12345;
    EXPECT_TRUE(Cheats::Run("forget everything"));
    // Ends the game before the store is opened again. The check then reads the file itself and
    // would also notice anything that was written back while closing.
    Loop::Reset();
    Store::Open(Files::Saves("songroad.db"));
    EXPECT_EQ(std::vector<std::string>(), Store::Keys());
}

// Extra spaces don't matter, but a command needs a space before its number and a number that can
// be read. In "gem 5, nonsense" the first part is valid and must still give nothing, so the line
// is checked as a whole before any of it runs.
TEST_F(Workshop, RunsAllCommandsInALineOrNone) {
    Start([] { Tutorial::Skip(); });
    const struct {
        const char* line;
        bool runs;
        int diamonds, coins;
    } cases[] = {
        {"gem 12", true, 12, 0}, {" gem  12 ", true, 12, 0}, {"gem 5, coin 2", true, 5, 2},    {"gem", false, 0, 0},
        {"gem5", false, 0, 0},   {"gem x", false, 0, 0},     {"gem 5, nonsense", false, 0, 0}, {"", false, 0, 0}};
    for (auto& one : cases) {
        // Every case starts from 0, so what an earlier line gave can't be mistaken for the result
        // of this one. Diamonds are also added to the lifetime count, which is why that is cleared
        // too.
        for (auto* count : {&PlayerAccount::diamonds, &PlayerAccount::diamondsEver, &PlayerAccount::reviveCoins})
            *count = 0;
        EXPECT_EQ(one.runs, Cheats::Run(one.line)) << one.line;
        EXPECT_EQ(one.diamonds, PlayerAccount::diamonds) << one.line;
        EXPECT_EQ(one.diamonds, PlayerAccount::diamondsEver) << one.line;
        EXPECT_EQ(one.coins, PlayerAccount::reviveCoins) << one.line;
    }
}

} // namespace
