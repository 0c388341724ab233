/*
 * Plays the game and walks through its windows by feeding key events, then checks which control
 * the keyboard's ring is on, which windows are open and whether a run is playing. The tests built
 * on the fixture start the game first, then press keys blindly or move the ring until it reaches a
 * given control, and compare the marked object with the expected one by identity. For whole songs,
 * a component on a temporary scene object holds the arrow keys in place of a player. Mouse, touch
 * and text events are fed through the same input to check how the ring and the hints react to
 * them. The waits are part of the tests, since presses, animations and window changes need frames
 * to take effect. One test does without the game and calls the steering function frame by frame.
 */
#include "content/Languages.h"
#include "core/Counters.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "engine/input/Input.h"
#include "engine/object/Scenes.h"
#include "events/OriginalRewardWnd.h"
#include "flow/GameFlowManager.h"
#include "flow/UISongItem.h"
#include "home/DIYSongRows.h"
#include "home/ListRows.h"
#include "home/MainUIWnd.h"
#include "home/SearchWnd.h"
#include "home/SongMaker.h"
#include "home/UIMainMenu.h"
#include "level/LevelSettings.h"
#include "level/Simulation.h"
#include "level_ui/GuideWnd.h"
#include "level_ui/InGameWnd.h"
#include "level_ui/InputHint.h"
#include "level_ui/PrepareWnd.h"
#include "level_ui/ReviveWnd.h"
#include "level_ui/SensitiveWnd.h"
#include "level_ui/SettlementWndNew.h"
#include "music/DIYSongImporter.h"
#include "play/PlayerHand.h"
#include "settings/AboutUsWnd.h"
#include "settings/AdjustDelayWnd.h"
#include "settings/LanguageWnd.h"
#include "settings/SettingWnd.h"
#include "settings/TipsWnd.h"
#include "shop/GemNotEnoughWnd.h"
#include "shop/ShopWnd.h"
#include "side/ActivityWnd.h"
#include "side/LanternRun.h"
#include "side/LanternWnd.h"
#include "support/DrumSong.h"
#include "support/Visitor.h"
#include "ui/KeyboardRing.h"
#include "ui/MessageBoxWnd.h"

#include <SDL_keycode.h>

using State = Performance::State;

namespace {

/// Steers with the arrow keys.
struct ArrowHand final : Component {
    // Compares the ball's position with where the path will be shortly, and holds the arrow key
    // that closes the gap. Outside a playing song the gap stays 0, so both keys are released.
    void OnLateFrame() override {
        const auto game = GameScene::Instance();
        const auto song = Performance::Instance();
        // Aiming slightly ahead of the song's clock leaves time for a key to move the ball before
        // the path gets there.
        constexpr float secondsAhead = 0.05f;
        float missing = 0;
        if (game && song->IsPlaying())
            missing = Simulation::PathAt(game->run, float(song->clock.seconds) + secondsAhead) - game->run.x;
        // The dead zone of 0.4 on both sides stops the hand from switching keys all the time, and
        // the two conditions can't both be true. With the path at 1.0 and the ball at 0.5, the gap
        // is 0.5 and Right is held; once the ball is at 0.7, the gap is 0.3 and Right is released.
        Hold(SDLK_LEFT, missing < -0.4f);
        Hold(SDLK_RIGHT, missing > 0.4f);
    }
    static void Hold(int key, bool isDown) {
        // Feeds an event only when the state changes, so calling this in each frame doesn't
        // produce a stream of repeated key presses.
        if (Input::Held(key) != isDown)
            Input::Feed({.kind = isDown ? InputEvent::KeyDown : InputEvent::KeyUp, .key = key});
    }
};

/// A player without a mouse or touchscreen.
struct Keyboard : Visitor {
    // The half second lets the press take effect before the caller looks at the result. A test
    // that needs the next key sooner calls PressKey itself.
    static void Press(int key) {
        PressKey(key);
        Wait(0.5f);
    }
    // Lets an ArrowHand play until `until` is true or the wait runs out. The check is an EXPECT,
    // not an ASSERT, because an early return would leave the hand in the scene and its keys held.
    void Steer(const std::function<bool()>& until) {
        auto hand = SceneObject::New("hand");
        hand->Add<ArrowHand>();
        EXPECT_TRUE(WaitUntil(until)) << log;
        hand->Destroy();
        // Destroying the hand ends its frames but sends no key events, so a key that it held last
        // has to be released here. Otherwise the ball would go on moving sideways after the call.
        for (int key : {SDLK_LEFT, SDLK_RIGHT}) ArrowHand::Hold(key, false);
    }
    // Gets through an unknown number of windows. The condition is tested before each press, so
    // nothing is pressed if it already holds. A round takes 0.5 + 1.5 seconds, which makes 20
    // presses last about 40 seconds at most.
    void PressEnterUntil(const std::function<bool()>& condition) {
        for (int presses = 0; presses < 20 && !condition(); ++presses) {
            Press(SDLK_RETURN);
            Wait(1.5f);
        }
        // A failed ASSERT returns from this helper only; the calling test is marked as failed but
        // goes on with its next line.
        ASSERT_TRUE(condition()) << OpenWindows() << "\n" << log;
    }
    /// Returns the control that the keyboard's ring is on.
    static Ref<SceneObject> Marked() {
        const auto ring = UIRoot::Instance().object().Below<KeyboardRing>();
        // The result is null while there is no ring or the ring is on nothing, so callers that
        // aren't sure of a mark must test it before using it.
        return ring && ring->current() ? ring->current()->object : nullptr;
    }
    /// Presses a key until the ring is on a control for which `isMeant` is true.
    void GoTo(int key, const std::function<bool(const SceneObject&)>& isMeant) {
        // The ring may be hidden, so the mark is tested before `isMeant` gets a reference to it.
        // Predicates can therefore rely on a valid object.
        const auto isThere = [&] { return Marked() && isMeant(*Marked()); };
        std::string visited;
        // Stops before the first press if the ring is already there. The limit of 40 presses ends
        // the search when the key leads round in a circle or stops moving the ring; the names
        // collected on the way then show the route in the failure message.
        for (int presses = 0; presses < 40 && !isThere(); ++presses) {
            Press(key);
            visited += (Marked() ? Marked()->name : "nothing") + " ";
        }
        ASSERT_TRUE(isThere()) << "visited " << visited << "in " << OpenWindows();
    }
    void GoTo(int key, const Control& meant) {
        // Compares addresses, not names, because several controls can share a name, such as the
        // buttons on the cards of a list.
        GoTo(key, [&](const SceneObject& one) { return &one == &meant.object(); });
    }
    /// Starts the game, and opens the first song with Enter.
    Ref<PrepareWnd> OpenFirstSong() {
        Start([] {
            Tutorial::Skip();
            Counters::prepareWindowsShown = 1; // the guide has been seen
        });
        WaitFor<MainUIWnd>();
        Wait(2);
        Press(SDLK_RETURN);
        return WaitFor<PrepareWnd>();
    }
    /// Shows each window over the home screen, except for those of a run, and calls `test` with its name.
    void ShowEachWindow(const std::function<void(const std::string&)>& test) {
        // Names in this set are skipped, since their windows belong to a run and not to the home
        // screen.
        const std::set<std::string> gameplayWindows{"InGameWnd", "NightWnd", "LanternWnd", "DiamondRainWnd"};
        Start([] { Tutorial::Skip(); });
        // The names come from the template files, so a new window whose file matches the pattern
        // is tested without being added here.
        for (auto& file : Files::List(Files::Assets("templates"), "*Wnd*.json")) {
            const std::string name = file.stem();
            if (gameplayWindows.contains(name)) continue;
            // The keys that `test` presses may have led out of the home scene, for example into a
            // song, so the game is started again before the next window.
            if (!Scenes::IsLoaded("home")) Start();
            // Clears away what the last round left open, so that the ring's moves and the list of
            // open windows depend on the current sample alone.
            WindowRegistry::CloseAll({"MainUIWnd"});
            WindowRegistry::ShowSample(name);
            Wait(0.8f);
            test(name);
        }
    }
    static bool IsPlaying() { return performance() && performance()->IsPlaying(); }
    /// Adds songs of the player's own, called "Song 01", "Song 02" and so on.
    void AddOwnSongs(int count) const {
        for (int i = 1; i <= count; ++i) {
            // The number is padded to two digits, so that sorting by name gives the same order as
            // counting: "Song 02" comes before "Song 12".
            const auto name = fmt::format("Song {:02}", i);
            const auto sound = folder.path / (name + ".wav");
            // An own song consists of a sound, a note file in the importer's folder and a saved
            // record that ties them together by name. The sound lies in the test's own folder, and
            // the record points to it.
            ASSERT_TRUE(Files::Write(sound, "") && Files::Write(DIYSongImporter::Folder() / (name + ".txt"), ""));
            DIYSongRecord record;
            record.songName = record.noteName = name;
            record.songId = DIYSongRecord::IdOf(name);
            record.audioPath = sound;
            record.Save();
        }
    }
};

} // namespace

TEST_F(Keyboard, EnterKeepsTheChosenOption) {
    Start([] { Tutorial::Skip(); });
    WaitFor<MainUIWnd>();
    Wait(2);
    WindowRegistry::Open("SensitiveWnd");
    Wait(1);
    const float before = LevelSettings::steeringSpeed;
    // Two presses are needed because the first one may do no more than show the ring; the second
    // then presses the control that it is on. That must be the option already in force, or the
    // speed would change.
    for (int i = 0; i < 2; ++i) Press(SDLK_RETURN);
    EXPECT_EQ("SensitiveWnd", Marked()->Above<Window>()->object().name);
    EXPECT_EQ(before, LevelSettings::steeringSpeed);

    WindowRegistry::CloseAll({"MainUIWnd"});
    Languages::current = "French";
    const auto languages = LanguageWnd::Open();
    Wait(1);
    for (int i = 0; i < 2; ++i) Press(SDLK_RETURN);
    // The window has to be gone, which proves that the second Enter did press a row. The next
    // check shows that it was the row of the current language.
    EXPECT_FALSE(languages) << "Enter has pressed a language";
    EXPECT_EQ("French", *Languages::current);
}

TEST_F(Keyboard, EnterStartsNoSongWhileATapClosesAWindow) {
    Start([] { Tutorial::Skip(); });
    WaitFor<MainUIWnd>();
    Wait(2);
    auto price = GemNotEnoughWnd::Open({.kind = Reward::Ball, .id = 4002});
    Wait(1);
    Tap(*price->btnClose);
    // Comes right after the tap, while the price window is still closing. The home screen behind
    // it must not take this Enter as its own; the same key half a second later does start the
    // song.
    Press(SDLK_RETURN);
    EXPECT_FALSE(price);
    EXPECT_FALSE(GameFlowManager::IsLeaving());
    Press(SDLK_RETURN);
    EXPECT_TRUE(GameFlowManager::IsLeaving());
}

TEST_F(Keyboard, EnterLeavesTheRingOnASlider) {
    Start([] { Tutorial::Skip(); });
    const auto settings = SettingWnd::Open();
    Wait(1);
    GoTo(SDLK_DOWN, *settings->sound->volume);
    // A slider has nothing to press, so neither key may move the ring away from it or hide the
    // ring.
    for (int key : {SDLK_RETURN, SDLK_SPACE}) Press(key);
    EXPECT_EQ(&settings->sound->volume->object(), &*Marked());
}

TEST_F(Keyboard, EnterPressesNothingWhileAListScrollsToItsEnd) {
    Start([] { Tutorial::Skip(); });
    const auto home = WaitFor<MainUIWnd>();
    Wait(2);
    // PressKey is used instead of Press to leave out the half second. Enter then follows after 0.1
    // seconds, while the list is still on its way to the end.
    PressKey(SDLK_END);
    Wait(0.1f);
    Press(SDLK_RETURN);
    Wait(1);
    // If Enter had pressed a row that was scrolling past, the home screen would have given way to
    // another window.
    EXPECT_TRUE(home && home->isShown()) << OpenWindows();
    ASSERT_TRUE(Marked());
    EXPECT_EQ(&home->allSongs->scroll(), &*Marked()->Above<ScrollRect>());
}

TEST_F(Keyboard, GetsFromTheFirstStartToTheThirdSong) {
    Start();
    EXPECT_EQ("@click_or_enter_to_play", WaitFor<GuideWnd>()->object().Below<InputHint>()->object().Get<Text>()->text);
    EXPECT_STREQ("@steer_by_mouse_or_keys", InputHint::TextFor(InputHint::Steering));
    // The guide's text speaks of a click or Enter, but an arrow key starts the run as well.
    Press(SDLK_RIGHT);
    ASSERT_TRUE(IsPlaying()) << log;
    Steer([] { return bool(SettlementWndNew::Instance()); });
    // Shows that the steering worked, as the settlement alone would also appear after a poor run.
    EXPECT_GT(game()->run.score.perfectCount, 10);
    // Kept as a pointer into the song data, so that comparing it later tells whether the next song
    // is really another one.
    const SongData* first = game()->level.song;

    Wait(4);
    Press(SDLK_RETURN);
    WaitFor<PrepareWnd>();
    EXPECT_NE(first, game()->level.song);
    Press(SDLK_SPACE);
    ASSERT_TRUE(IsPlaying()) << log;
    // Steers through the first 30 percent and then lets go of the keys, which makes the ball miss
    // the path and brings up the revive window.
    Steer([] { return game()->GetProgress() > 0.3f; });
    WaitFor<ReviveWnd>(60); // the ball falls, because no key is pressed
    Press(SDLK_RETURN);
    ASSERT_TRUE(WaitUntil(&IsPlaying, 12)) << OpenWindows();
    Wait(0.5f);
    Press(SDLK_ESCAPE);
    EXPECT_EQ(State::Paused, performance()->state) << OpenWindows();
    // Space starts the countdown back into the song, and the Enter that follows cuts it short. The
    // two states are checked separately to make sure that Space alone doesn't resume at once.
    Press(SDLK_SPACE);
    EXPECT_EQ(State::Resuming, performance()->state) << OpenWindows();
    Press(SDLK_RETURN);
    ASSERT_TRUE(IsPlaying()) << "Enter skips the countdown";
    WaitFor<ReviveWnd>(60);
    Press(SDLK_ESCAPE);
    WaitFor<SettlementWndNew>();
    Wait(4);
    Press(SDLK_ESCAPE);

    WaitFor<MainUIWnd>();
    Wait(3); // until the greeting opens
    PressEnterUntil(&IsPlaying);
    // The guide's song, the second song and the one just started make three. The revive continued
    // a run and must not add to the count.
    EXPECT_EQ(3, Counters::levelsStarted);
}

TEST_F(Keyboard, CanChooseTabsSongsModesAndRevives) {
    Start([] {
        Tutorial::Skip();
        Counters::prepareWindowsShown = 1;
        PlayerAccount::reviveCoins = 3;
        // Unlocks a known song beforehand, so that Enter on its card further down opens it.
        SongTable::Instance().FindBySortId(4)->SetUnlocked();
    });
    auto home = WaitFor<MainUIWnd>();
    Wait(2);
    GoTo(SDLK_UP, *home->btnSearch);
    GoTo(SDLK_LEFT, *home->tabMenus->GetToggle(MainUIWnd::Hot));
    Press(SDLK_RETURN);
    EXPECT_TRUE(home->hotSongsPage->isActive());
    auto& tabs = *UIRoot::Instance().MainMenu()->Get<UIMainMenu>();
    GoTo(SDLK_TAB, *tabs.toggles[UIMainMenu::Shop]);
    Press(SDLK_RETURN);
    WaitFor<ShopWnd>();
    GoTo(SDLK_LEFT, *tabs.toggles[UIMainMenu::Songs]);
    Press(SDLK_RETURN);

    // Fetched again, because the visit to the shop may have replaced the window that the old
    // reference belonged to.
    home = WaitFor<MainUIWnd>();
    // Any tab will do here, as Up lands on whichever is nearest; Left then finds the wanted one.
    GoTo(SDLK_UP, [](const SceneObject& one) { return bool(one.Above<UITabMenus>()); });
    GoTo(SDLK_LEFT, *home->tabMenus->GetToggle(MainUIWnd::All));
    Press(SDLK_RETURN);
    GoTo(SDLK_DOWN, [](const SceneObject& one) {
        const auto card = one.Above<UISongItem>();
        return card && card->song()->SortId == 4;
    });
    Press(SDLK_RETURN);
    WaitFor<PrepareWnd>();
    EXPECT_EQ(4, game()->level.song->SortId);
    Press(SDLK_RIGHT);
    EXPECT_EQ(SongData::Normal, game()->level.mode) << "the arrow only moves the ring";
    Press(SDLK_RETURN);
    EXPECT_EQ(SongData::Hard, game()->level.mode);
    // Goes back to the first mode in the same two steps: the arrow moves the ring, and Enter makes
    // the choice.
    for (int key : {SDLK_LEFT, SDLK_RETURN}) Press(key);
    EXPECT_EQ(SongData::Normal, game()->level.mode);
    // With the mode chosen, one more Enter must start the run without any arrow key in between.
    Press(SDLK_RETURN);
    ASSERT_TRUE(IsPlaying()) << log;

    // Left stays held until after the revive window has opened. The check below thus also proves
    // that a key still held from the run doesn't push the ring off its first button.
    ArrowHand::Hold(SDLK_LEFT, true);
    auto fallen = WaitFor<ReviveWnd>(60);
    Wait(1.5f);
    EXPECT_EQ(&fallen->btnRetry->object(), &*Marked()) << "the ring starts on the large button";
    ArrowHand::Hold(SDLK_LEFT, false);
    Press(SDLK_DOWN);
    EXPECT_EQ(&fallen->btnReviveCoin->object(), &*Marked());
    Press(SDLK_RETURN);
    // One revive costs one coin: 3 - 1 = 2.
    EXPECT_EQ(2, PlayerAccount::reviveCoins);
    EXPECT_TRUE(WaitUntil(&IsPlaying, 12)) << OpenWindows();
}

TEST_F(Keyboard, EnterStartsTheRunRightAfterARestart) {
    OpenFirstSong();
    WindowRegistry::ShowSample("SettlementWndNew");
    Wait(5);
    GoTo(SDLK_TAB, *SettlementWndNew::Instance()->btnReplay[0]);
    Press(SDLK_RETURN); // also waits for half a second
    // Comes half a second after the restart, so the new start button must already accept Enter by
    // then.
    Press(SDLK_RETURN);
    EXPECT_TRUE(IsPlaying()) << OpenWindows();
}

TEST_F(Keyboard, TheStartButtonNamesTheInputInUse) {
    // Bound by reference, so that the checks below read the label as it is at that moment and not
    // a copy from the beginning.
    const std::string& text = OpenFirstSong()->btnStart->text;
    EXPECT_EQ("@play", text);
    Input::Feed({.kind = InputEvent::Hover, .position = {300, 300}});
    Wait(0.1f);
    EXPECT_EQ("@click_to_play", text);
    // An event with a finger counts as touch, for which the label asks to hold instead of to
    // click.
    Input::Feed({.kind = InputEvent::Press, .finger = 1, .position = {540, 1910}}); // outside all controls
    Wait(0.1f);
    EXPECT_EQ("@hold_to_play", text);
}

TEST_F(Keyboard, OnlyUpMovesFromTheStartButtonToTheBall) {
    const auto prepare = OpenFirstSong();
    Press(SDLK_DOWN);
    EXPECT_EQ(&prepare->btnStart->object(), &*Marked());
    for (int key : {SDLK_LEFT, SDLK_RIGHT}) Press(key);
    EXPECT_EQ(&prepare->btnStart->object(), &*Marked());
    Press(SDLK_UP);
    EXPECT_EQ(&prepare->btnBall->object(), &*Marked());
}

TEST_F(Keyboard, EnterStartsTheRunAfterChoosingABall) {
    const auto prepare = OpenFirstSong();
    // The first round leaves the shop without a choice, and the ring must be back on the ball's
    // button. The second changes the ball, and the ring must be elsewhere, so that the Enter after
    // the loop starts the run instead of opening the shop again.
    for (const bool choosesBall : {false, true}) {
        GoTo(SDLK_UP, *prepare->btnBall);
        Press(SDLK_RETURN);
        WaitFor<ShopWnd>();
        if (choosesBall) PlayerAccount::ballInUse = 4002;
        Press(SDLK_ESCAPE);
        EXPECT_EQ(choosesBall, Marked() != &prepare->btnBall->object());
    }
    Press(SDLK_RETURN);
    EXPECT_TRUE(IsPlaying()) << OpenWindows();
}

TEST_F(Keyboard, TheCapturedMouseDoesNotChangeTheSteeringHint) {
    Start();
    WaitFor<GuideWnd>();
    Press(SDLK_RETURN);
    ASSERT_TRUE(IsPlaying()) << log;
    const auto hint = InGameWnd::Instance()->steeringHint->Below<InputHint>();
    Input::Feed({.kind = InputEvent::Hover, .position = {300, 300}});
    Wait(0.1f);
    EXPECT_EQ("@steer_by_keys", hint->object().Get<Text>()->text);

    // The mouse leaving the window is no steering, so the hint has to stay until an arrow key goes
    // down.
    Input::Feed({.kind = InputEvent::Leave});
    Wait(0.1f);
    EXPECT_TRUE(hint->object().isShown());
    Input::Feed({.kind = InputEvent::KeyDown, .key = SDLK_RIGHT});
    Wait(0.3f);
    EXPECT_FALSE(hint->object().isShown()) << "the player has steered";
    // The key was fed without a release, so it would remain held after the test.
    Input::Feed({.kind = InputEvent::KeyUp, .key = SDLK_RIGHT});
}

TEST(ArrowKeys, MoveSlightlyAtFirstButReachEveryBlock) {
    Input::Feed({.kind = InputEvent::KeyDown, .key = SDLK_RIGHT});
    // No scene is running to process the input, so the fed key is made to count by hand.
    Input::Step();
    LanternRun run;
    for (const int framesPerSecond : {30, 60}) {
        // Measures how far the held key moves the ball within the given time. At 30 frames per
        // second, 0.067 seconds are 2 frames and 0.2 seconds are 6; at 60 they are 4 and 12.
        // Testing both rates shows that the feel of the keys doesn't hang on the frame rate.
        const auto unitsAfter = [&](float seconds) {
            // Position and steering are both reset, or the second measurement would begin with the
            // speed and distance of the first.
            run.x = 0;
            run.steering.Release(); // as in a pause
            for (int frame = 0; frame < int(std::lround(seconds * float(framesPerSecond))); ++frame) {
                Time::realDelta = 1 / float(framesPerSecond);
                SteerByHand(run);
            }
            // Adds the steering's lag to the position, so that the limits below apply to the sum
            // of the two.
            return run.x + run.steering.lag;
        };
        EXPECT_LT(unitsAfter(0.067f), 0.3f) << "half the width of the best zone";
        EXPECT_GT(unitsAfter(0.2f), 4.5f) << "the distance to the next block in the fastest hard songs";
    }
    Input::Feed({.kind = InputEvent::KeyUp, .key = SDLK_RIGHT});
    Input::Step();
}

TEST_F(Keyboard, BeginnersWhoNeverSteerAreToldHow) {
    Start();
    WaitFor<GuideWnd>();
    Press(SDLK_RETURN);
    // Nothing is pressed after the run has begun, so the tip has to come up by itself within 20
    // seconds.
    EXPECT_EQ("@steer_by_keys", WaitFor<TipsWnd>(20)->text->text);
}

TEST_F(Keyboard, RingDisappearsWhenTheMouseMoves) {
    Start([] { Tutorial::Skip(); });
    SettingWnd::Open();
    Wait(1);
    Press(SDLK_DOWN);
    ASSERT_TRUE(Marked());
    Input::Feed({.kind = InputEvent::Hover, .position = {300, 300}});
    Wait(0.1f);
    EXPECT_FALSE(Marked());
}

TEST_F(Keyboard, PageKeysHomeAndEndScrollLists) {
    Start([] { Tutorial::Skip(); });
    const ScrollRect& list = WaitFor<MainUIWnd>()->allSongs->scroll();
    Wait(2);
    Press(SDLK_PAGEDOWN);
    // A page is 0.8 of the visible length, which keeps some rows in view for orientation. With
    // 1000 units visible and a largest offset of 5000, Page Down goes from 0 to 800, and Page Up
    // goes from the end to 4200.
    EXPECT_NEAR(0.8f * list.viewLength(), list.offset, 1);
    Press(SDLK_END);
    EXPECT_NEAR(list.maxOffset(), list.offset, 1);
    Press(SDLK_PAGEUP);
    EXPECT_NEAR(list.maxOffset() - 0.8f * list.viewLength(), list.offset, 1);
    Press(SDLK_HOME);
    EXPECT_NEAR(0, list.offset, 1);
}

TEST_F(Keyboard, HomeAndEndChooseTheFirstAndLastRow) {
    Start([] { Tutorial::Skip(); });
    const ScrollRect& list = WaitFor<MainUIWnd>()->allSongs->scroll();
    Wait(2);
    const auto isMarked = [&](const std::string& when) {
        ASSERT_TRUE(Marked()) << when;
        EXPECT_EQ(&list, &*Marked()->Above<ScrollRect>()) << when;
    };
    Press(SDLK_END);
    isMarked("at the end");
    Press(SDLK_UP);
    isMarked("above the last row");
    // The step up from the last row has to stay near the end. A ring that lost its place would
    // send the list back to its first rows.
    EXPECT_GT(list.offset, list.maxOffset() / 2);
    Press(SDLK_HOME);
    isMarked("at the beginning");
    EXPECT_NEAR(0, list.offset, 1);
}

TEST_F(Keyboard, ArrowsContinueAfterPageUpAndDown) {
    Start([] { Tutorial::Skip(); });
    WaitFor<MainUIWnd>();
    Wait(2);
    // Pages twice to get away from the list's edge, then checks that an arrow goes on from the
    // rows now in view: to another row, by less than 0.4 of the visible length, and never against
    // the arrow's direction.
    const auto expectSteps = [](const ScrollRect& list, int page, int arrow) {
        Press(page);
        Press(page);
        const float before = list.offset;
        ASSERT_TRUE(Marked());
        EXPECT_EQ(&list, &*Marked()->Above<ScrollRect>());
        const auto row = Marked();
        Press(arrow);
        EXPECT_NE(row, Marked());
        EXPECT_NEAR(before, list.offset, 0.4f * list.viewLength());
        // The factor turns the sign for Up, so one comparison serves both directions. If Up
        // scrolls from 500 to 450, then -50 * -1 = 50, which passes.
        EXPECT_GE((list.offset - before) * (arrow == SDLK_DOWN ? 1.0f : -1.0f), 0);
    };
    const ScrollRect& songs = MainUIWnd::Instance()->allSongs->scroll();
    Press(SDLK_HOME);
    expectSteps(songs, SDLK_PAGEDOWN, SDLK_DOWN);
    Press(SDLK_END);
    const auto last = Marked();
    // At the end there is no further page, so the ring must stay on the last row instead of
    // jumping or vanishing.
    Press(SDLK_PAGEDOWN);
    EXPECT_EQ(last, Marked());
    expectSteps(songs, SDLK_PAGEUP, SDLK_UP);
    const auto search = SearchWnd::Open();
    search->input->Set("a"); // finds enough songs for three pages
    Wait(0.5f);
    expectSteps(search->scroll->scroll(), SDLK_PAGEDOWN, SDLK_DOWN);
}

TEST_F(Keyboard, TabVisitsTheWholePage) {
    Start([] { Tutorial::Skip(); });
    auto settings = SettingWnd::Open();
    settings->vibrate->SetActive(true); // makes the page so long that it scrolls
    Wait(1);
    GoTo(SDLK_TAB, *settings->btnLanguage->object().Get<Button>());
    // The tabs of the main menu lie outside the settings page, so Tab must leave the page after
    // its last control rather than circle within it.
    GoTo(SDLK_TAB, *UIRoot::Instance().MainMenu()->Get<UIMainMenu>()->toggles[UIMainMenu::Songs]);
}

TEST_F(Keyboard, ArrowsPreferCardsToTheButtonsOnThem) {
    Start([] { Tutorial::Skip(); });
    WaitFor<MainUIWnd>();
    WindowRegistry::ShowSample("MainUIWnd:favourites"); // shows five of the player's own songs
    Wait(1);
    const auto card = [] { return Marked() ? Marked()->Above<DIYSongCell>() : nullptr; };
    // A card holds two controls, one to enter the song and one to remove it. Being somewhere on
    // the card isn't enough here; the ring must be on the first of them.
    const auto isOnCard = [&] { return card() && Marked() == &card()->btnEnter->object(); };
    GoTo(SDLK_UP, [](const SceneObject& one) { return bool(one.Above<DIYSongCell>()); });
    GoTo(SDLK_RIGHT, [&](const SceneObject&) { return card() && card()->songName->text == "Rain on Tin"; });
    ASSERT_TRUE(isOnCard());
    const auto last = card();
    Press(SDLK_UP);
    EXPECT_EQ(&last->btnRemove->object(), &*Marked());
    // The first step starts from the remove button, the second from a card. Both must end on the
    // next card itself, not on that card's remove button.
    for (int i = 0; i < 2; ++i) {
        const auto before = card();
        Press(SDLK_LEFT);
        EXPECT_TRUE(isOnCard() && card() != before) << i;
    }
}

TEST_F(Keyboard, EachPressGoesDownARowInTheShop) {
    Start([] { Tutorial::Skip(); });
    WaitFor<MainUIWnd>();
    ShopWnd::Open();
    Wait(1);
    GoTo(SDLK_DOWN, [](const SceneObject& one) { return bool(one.Get<UIEquItem>()); });
    for (int row = 0; row < 3; ++row) {
        const auto last = Marked();
        Press(SDLK_DOWN);
        // Both parts matter: the ring must move with each press, and it must not slip onto some
        // other control between the rows.
        EXPECT_TRUE(Marked()->Get<UIEquItem>() && Marked() != last) << row << Marked()->name;
    }
    GoTo(SDLK_UP, [](const SceneObject& one) { return one.name == "btnCost"; });
}

TEST_F(Keyboard, RingStartsOnCancelInThePriceWindow) {
    Start([] { Tutorial::Skip(); });
    WaitFor<MainUIWnd>();
    Windows::GemNotEnoughWnd.Open({.kind = Reward::Ball, .id = 4005});
    Wait(1);
    Press(SDLK_DOWN);
    EXPECT_EQ(&GemNotEnoughWnd::Instance()->btnCancel->object(), &*Marked());
}

TEST_F(Keyboard, RingReturnsToTheButtonThatOpenedAWindow) {
    Start([] { Tutorial::Skip(); });
    auto settings = SettingWnd::Open();
    Wait(1);
    const Control& row = *settings->btnDelay->object().Get<Button>();
    GoTo(SDLK_TAB, row);
    Press(SDLK_RETURN);
    // Moves the ring within the opened window first, so that its later return to the row can't be
    // a mere leftover of never having moved.
    Press(SDLK_TAB);
    ASSERT_NE(&row.object(), &*Marked());
    Press(SDLK_ESCAPE);
    EXPECT_EQ(&row.object(), &*Marked()) << OpenWindows();
    // Shows that the ring isn't just drawn on the row: Enter must press it and open the window
    // again.
    Press(SDLK_RETURN);
    EXPECT_TRUE(AdjustDelayWnd::Instance()) << OpenWindows();
}

TEST_F(Keyboard, RingReturnsToTheTabThatOpenedAPage) {
    Start([] { Tutorial::Skip(); });
    WaitFor<MainUIWnd>();
    Wait(2);
    const Control& tab = *UIRoot::Instance().MainMenu()->Get<UIMainMenu>()->toggles[UIMainMenu::Settings];
    GoTo(SDLK_TAB, tab);
    // Enter opens the page, Up moves the ring off the tab, and Escape closes the page. One more Up
    // must then end on the tab and not on a control near the place where the ring was in the page.
    for (int key : {SDLK_RETURN, SDLK_UP, SDLK_ESCAPE, SDLK_UP}) Press(key);
    EXPECT_FALSE(SettingWnd::Instance());
    EXPECT_EQ(&tab.object(), &*Marked());
}

TEST_F(Keyboard, RingReturnsToTheRowThatStartedALevel) {
    Start([] { Tutorial::Skip(); });
    Counters::prepareWindowsShown = 1;
    WaitFor<MainUIWnd>();
    Wait(2);
    // Gives the song of the marked row, or null when the ring is hidden or on something else.
    const auto song = [] {
        const auto card = Marked() ? Marked()->Get<UISongItem>() : nullptr;
        return card ? card->song() : nullptr;
    };
    Press(SDLK_HOME);
    GoTo(SDLK_DOWN, [&](const SceneObject&) { return song() && song()->IsUnlocked(); });
    const SongData* played = song();
    Press(SDLK_RETURN);
    WaitFor<PrepareWnd>();
    Press(SDLK_RETURN);
    ASSERT_TRUE(IsPlaying()) << log;
    // Leaves in the middle of the run, without a settlement, so the ring's return to the row
    // doesn't depend on finishing the song.
    GameFlowManager::GoHome();
    WaitFor<MainUIWnd>();
    Wait(2);
    EXPECT_EQ(played, song());

    // The side roads are reached from the end of the song list. From here two places have to be
    // remembered at once: the row on the home screen and the card in the window it opens. Each
    // Escape below brings back one of them.
    GoTo(SDLK_END, [](const SceneObject& one) { return bool(one.Above<SideRoadsItem>()); });
    Press(SDLK_RETURN);
    WaitFor<ActivityWnd>();
    const auto road = [] {
        const auto card = Marked() ? Marked()->Above<ActivityCard>() : nullptr;
        return card ? card->title->text : "";
    };
    GoTo(SDLK_DOWN, [&](const SceneObject&) { return road() == "@side_lanterns"; });
    Press(SDLK_RETURN);
    WaitFor<LanternWnd>();
    Press(SDLK_ESCAPE);
    WaitFor<ActivityWnd>();
    EXPECT_EQ("@side_lanterns", road());
    Press(SDLK_ESCAPE);
    EXPECT_TRUE(Marked() && Marked()->Above<SideRoadsItem>());
}

TEST_F(Keyboard, MovingTheMouseResetsTheRing) {
    Start([] { Tutorial::Skip(); });
    const auto home = WaitFor<MainUIWnd>();
    Wait(2);
    GoTo(SDLK_TAB, *home->tabMenus->GetToggle(MainUIWnd::Hot));
    Press(SDLK_RETURN);
    Input::Feed({.kind = InputEvent::Hover, .position = {300, 300}});
    Wait(0.1f);
    // Had the ring kept its place, Down would go on from the tab. After the mouse has moved, it
    // must begin at the large button again.
    Press(SDLK_DOWN);
    EXPECT_EQ(&home->btnPlay->object(), &*Marked());
}

TEST_F(Keyboard, CanTakeTheFirstGift) {
    Start([] { Tutorial::Skip(); });
    auto gift = OriginalRewardWnd::Open();
    Wait(1);
    Press(SDLK_ESCAPE);
    ASSERT_TRUE(gift) << "Escape mustn't close the gift";
    Press(SDLK_RETURN);
    EXPECT_FALSE(gift->btnClose->isShown()) << "the first press only shows the ring";
    Press(SDLK_RETURN);
    EXPECT_TRUE(gift && gift->btnClose->isShown());
    Wait(1);
    // No arrow key comes before this Enter, so the ring must have reached the close button on its
    // own once that was shown.
    Press(SDLK_RETURN);
    EXPECT_FALSE(gift);
}

TEST_F(Keyboard, EnterDoesNotRemoveASong) {
    Start([] { Tutorial::Skip(); });
    WaitFor<MainUIWnd>();
    SongData song;
    bool isRemoved = false;
    SongMaker::Instance().onRemoved.Add(*MainUIWnd::Instance(), [&] { isRemoved = true; });
    SongMaker::Instance().AskToRemove(song);
    Wait(1);
    // The question must close and the callback stay silent, which happens only if Enter presses
    // the answer that declines.
    Press(SDLK_RETURN);
    EXPECT_FALSE(MessageBoxWnd::Instance());
    EXPECT_FALSE(isRemoved);
}

TEST_F(Keyboard, RingMovesToTheNextSongAfterARemoval) {
    Start([this] {
        Tutorial::Skip();
        AddOwnSongs(12);
    });
    WaitFor<MainUIWnd>()->ShowOwnSongs();
    Wait(2);
    const auto card = [] { return Marked() ? Marked()->Above<DIYSongCell>() : nullptr; };
    GoTo(SDLK_UP, [](const SceneObject& one) { return bool(one.Above<DIYSongCell>()); });
    // End and Home put the ring on the first card wherever it was before; Right then leads to the
    // second card, and Up to its remove button.
    for (int key : {SDLK_END, SDLK_HOME, SDLK_RIGHT, SDLK_UP}) Press(key);
    ASSERT_TRUE(card());
    EXPECT_EQ("Song 02", card()->songName->text);
    Press(SDLK_RETURN);
    const auto question = MessageBoxWnd::Instance();
    ASSERT_TRUE(question);
    EXPECT_THAT(question->content->text, testing::StartsWith("Song 02\n"));
    GoTo(SDLK_RIGHT, *question->btnOk);
    Press(SDLK_RETURN);
    ASSERT_TRUE(card());
    // The next song takes the removed one's place, and the ring stays on the same kind of button,
    // so several songs can be removed in a row.
    EXPECT_EQ("Song 03", card()->songName->text);
    EXPECT_EQ(&card()->btnRemove->object(), &*Marked());
    // Delete works from the card itself. The name in the question proves that it asks about the
    // song now marked and not about the one just removed.
    for (int key : {SDLK_DOWN, SDLK_DELETE}) Press(key);
    ASSERT_TRUE(MessageBoxWnd::Instance());
    EXPECT_THAT(MessageBoxWnd::Instance()->content->text, testing::StartsWith("Song 03\n"));
}

TEST_F(Keyboard, RingStaysAmongTheOwnSongs) {
    Start([this] {
        Tutorial::Skip();
        AddOwnSongs(3);
    });
    const auto home = WaitFor<MainUIWnd>();
    Wait(2);
    const auto song = [] {
        const auto card = Marked() ? Marked()->Above<DIYSongCell>() : nullptr;
        return card ? card->songName->text : "";
    };
    Press(SDLK_HOME);
    // This row sits among the ordinary songs and leads to the player's own. It is gone once it has
    // been used, so the ring can't stay on it and must go to the first own song.
    GoTo(SDLK_DOWN, [](const SceneObject& one) { return bool(one.Above<DIYSongTipsItem>()); });
    Press(SDLK_RETURN);
    ASSERT_TRUE(home->favouritesPage->isActive());
    EXPECT_EQ("Song 01", song()) << "the row that opened the page has disappeared";

    GoTo(SDLK_UP, [](const SceneObject& one) { return bool(one.Above<UITabMenus>()); });
    GoTo(SDLK_LEFT, *home->tabMenus->GetToggle(MainUIWnd::Favourites));
    Press(SDLK_DOWN);
    EXPECT_NE("", song()) << "below the tabs";
    GoTo(SDLK_TAB, *home->btnPlay);
    Press(SDLK_UP);
    EXPECT_NE("", song()) << "above the button";
    GoTo(SDLK_UP, [](const SceneObject& one) { return one.name == "btnFind"; });
    Press(SDLK_TAB);
    EXPECT_EQ("btnEnter", Marked()->name) << "the song comes before its cross";
    EXPECT_EQ("Song 01", song());
    GoTo(SDLK_TAB, *home->btnPlay);
    Press(SDLK_UP);

    GoTo(SDLK_RIGHT, [&](const SceneObject&) { return song() == "Song 03"; });
    for (int key : {SDLK_UP, SDLK_RETURN}) Press(key);
    GoTo(SDLK_RIGHT, *MessageBoxWnd::Instance()->btnOk);
    Press(SDLK_RETURN);
    // The last song has no successor, so the ring goes back to the one before it, unlike after a
    // removal from the middle of the list.
    EXPECT_EQ("Song 02", song()) << "the cross has disappeared with its card";
    for (int i = 0; i < 2; ++i) Press(SDLK_UP); // the first press only reaches the song's cross
    EXPECT_EQ("btnFind", Marked()->name);
    Press(SDLK_DOWN);
    GoTo(SDLK_RIGHT, [&](const SceneObject&) { return song() == "Song 02"; });
    Press(SDLK_DELETE);
    GoTo(SDLK_RIGHT, *MessageBoxWnd::Instance()->btnOk);
    Press(SDLK_RETURN);
    EXPECT_EQ("Song 01", song()) << "the last card has disappeared";
}

TEST_F(Keyboard, RingFollowsAnOwnSongToTheFront) {
    Start([this] {
        Tutorial::Skip();
        AddOwnSongs(4);
        Counters::prepareWindowsShown = 1;
    });
    // Song 03 is going to be opened and so gets a real drum track. This has to come after
    // AddOwnSongs, which writes a file of the same name.
    ASSERT_TRUE(Files::Write(folder.path / "Song 03.wav", DrumSong()));
    WaitFor<MainUIWnd>()->ShowOwnSongs();
    Wait(2);
    const auto song = [] {
        const auto card = Marked() ? Marked()->Above<DIYSongCell>() : nullptr;
        return card ? card->songName->text : "";
    };
    GoTo(SDLK_UP, [&](const SceneObject&) { return song() != ""; });
    GoTo(SDLK_LEFT, [&](const SceneObject&) { return song() == "Song 03"; });
    // The first visit moves the song from its old place to the front, and the second opens it from
    // there. The ring has to follow the song, not the position, in both cases.
    for (int visit = 0; visit < 2; ++visit) {
        Press(SDLK_RETURN);
        WaitFor<PrepareWnd>();
        EXPECT_EQ("Song 03", game()->level.song->Name);
        Press(SDLK_ESCAPE);
        WaitFor<MainUIWnd>();
        Wait(2);
        EXPECT_EQ("Song 03", song()) << visit;
    }
    // Nothing lies to the left of the first card, so a ring that stays proves the song's new
    // place.
    Press(SDLK_LEFT);
    EXPECT_EQ("Song 03", song()) << "it is the first one now";
}

TEST_F(Keyboard, KeysAreNotCommandsWhileTyping) {
    Start([] { Tutorial::Skip(); });
    auto search = SearchWnd::Open();
    Wait(0.5f);
    const auto field = search->object().AllBelow<TextField>().at(0);
    field->Focus();
    // With the focus in the field, Space and Enter must not press a control and Left must not move
    // the ring, so the window stays open and no song starts.
    for (int key : {SDLK_SPACE, SDLK_RETURN, SDLK_LEFT}) Press(key);
    EXPECT_TRUE(search && search->isShown() && Scenes::IsLoaded("home")) << OpenWindows();
}

TEST_F(Keyboard, TypingContinuesInTheFieldTheRingHasLeft) {
    Start([] { Tutorial::Skip(); });
    auto search = SearchWnd::Open();
    Wait(0.5f);
    const auto field = search->object().AllBelow<TextField>().at(0);
    // Sends what a real keyboard sends for a letter: key down, the text, key up. The character can
    // serve as the key because SDL's key codes for printable characters equal their character
    // codes.
    const auto type = [](const std::string& letters) {
        for (const char one : letters) {
            Input::Feed({.kind = InputEvent::KeyDown, .key = one});
            Input::Feed({.kind = InputEvent::Text, .text = {one}});
            Input::Feed({.kind = InputEvent::KeyUp, .key = one});
            Wait(0.1f);
        }
    };
    field->Focus();
    type("sa");
    Press(SDLK_DOWN);
    Press(SDLK_DOWN);
    ASSERT_FALSE(field->hasFocus());
    // The space among these letters is the hard part: it would press the control under the ring if
    // the first letter hadn't already brought the focus back to the field.
    type("lt o");
    EXPECT_EQ("salt o", field->text);
    EXPECT_EQ(Marked(), &field->object());
    EXPECT_TRUE(search && search->isShown()) << OpenWindows();
}

TEST_F(Keyboard, ListsScrollWhileTheSearchFieldIsEmpty) {
    Start([] { Tutorial::Skip(); });
    const auto search = SearchWnd::Open();
    Wait(0.5f);
    const ScrollRect& list = search->scroll->scroll();
    ASSERT_TRUE(search->input->hasFocus());
    // The field has the focus, yet Page Down and End must reach the list. As long as nothing has
    // been typed, they have no use in the field.
    Press(SDLK_PAGEDOWN);
    EXPECT_GT(list.offset, 0);
    Press(SDLK_END);
    EXPECT_NEAR(list.maxOffset(), list.offset, 1);
    ASSERT_TRUE(Marked());
    EXPECT_EQ(&list, &*Marked()->Above<ScrollRect>());
}

TEST_F(Keyboard, RingShowsAtOnceOnAPageWithoutALargeButton) {
    Start([] { Tutorial::Skip(); });
    auto settings = SettingWnd::Open();
    Wait(1);
    GoTo(SDLK_TAB, *settings->btnLanguage->object().Get<Button>());
    Press(SDLK_RETURN);
    // Checked without another key press, since the ring has to be visible as soon as the window
    // has opened by Enter.
    ASSERT_TRUE(Marked()) << OpenWindows();
    EXPECT_EQ("LanguageWnd", Marked()->Above<Window>()->object().name);
}

TEST_F(Keyboard, EnterGoesFromASearchToItsFirstSong) {
    Start([] { Tutorial::Skip(); });
    const auto search = SearchWnd::Open();
    search->input->Set("ha"); // finds four songs
    Wait(0.5f);
    // The first Enter ends the typing and puts the ring on the first result; the second one opens
    // it. The id is kept in between to make sure that the song started is the one that was marked.
    Press(SDLK_RETURN);
    ASSERT_TRUE(Marked() && Marked()->Get<UISongItem>());
    const int song = Marked()->Get<UISongItem>()->song()->SongId;
    EXPECT_EQ(1007, song);
    Press(SDLK_RETURN);
    ASSERT_TRUE(WaitUntil([] { return bool(game()); }, 10)) << OpenWindows();
    EXPECT_EQ(song, game()->level.song->SongId);
}

TEST_F(Keyboard, EscapeClearsASearchBeforeItClosesTheWindow) {
    Start([] { Tutorial::Skip(); });
    const auto home = WaitFor<MainUIWnd>();
    Wait(2);
    GoTo(SDLK_UP, *home->btnSearch);
    Press(SDLK_RETURN);
    const auto search = WaitFor<SearchWnd>();
    // Typed without focusing the field first, so the check below also shows that the search is
    // ready for input when it opens.
    Input::Feed({.kind = InputEvent::Text, .text = "salt"});
    Wait(0.1f);
    ASSERT_EQ("salt", search->input->text);
    Press(SDLK_ESCAPE);
    ASSERT_TRUE(search);
    EXPECT_EQ("", search->input->text);
    // Takes the ring out of the field before the second Escape, which must now close the window as
    // there is no text left to clear.
    Press(SDLK_DOWN);
    Press(SDLK_ESCAPE);
    EXPECT_FALSE(search);
    Press(SDLK_RETURN);
    EXPECT_TRUE(SearchWnd::Instance()) << "the ring is back on the button: " << OpenWindows();
}

TEST_F(Keyboard, UpAndDownStopAtEachRow) {
    const auto prepare = OpenFirstSong();
    GoTo(SDLK_TAB, [&](const SceneObject& one) { return &one == &*prepare->btnOwnPicture; });
    Press(SDLK_UP);
    EXPECT_EQ(&prepare->mode[SongData::Endless]->object(), &*Marked());
    const auto steering = SensitiveWnd::Open();
    Wait(1);
    GoTo(SDLK_DOWN, *steering->speed);
    // The slider and the choice below it are separate rows, and a single Down must not skip the
    // second one.
    Press(SDLK_DOWN);
    EXPECT_EQ(&steering->ballOnRight->object(), &*Marked());
}

TEST_F(Keyboard, ArrowsReachEveryButton) {
    ShowEachWindow([](const std::string& name) {
        Press(SDLK_DOWN);
        auto& ring = *UIRoot::Instance().object().Below<KeyboardRing>();
        if (!ring.current()) return; // the window has no buttons
        // Searches the window like a graph: from each control reached so far, it asks for the
        // neighbour in all four directions and adds the new ones. If A leads to B and B to C, the
        // list grows from A to A, B, C, and the loop ends when C adds nothing.
        std::vector reached{ring.current()};
        // Goes by index, because the list grows inside the loop and push_back would invalidate
        // iterators.
        for (size_t i = 0; i < reached.size(); ++i)
            for (const vec2& direction : {vec2(0, 1), vec2(0, -1), vec2(-1, 0), vec2(1, 0)}) {
                if (direction.x != 0 && reached[i]->object->Get<Slider>()) continue; // the keys move the slider
                // Nearest looks from the ring's current place, so the ring is put on the control
                // first, without any key press.
                ring.Choose(reached[i], false);
                const auto* next = ring.Nearest(direction);
                if (next && !std::ranges::count(reached, next)) reached.push_back(next);
            }
        // Whatever is left out of the search can be seen by the ring but not reached with the
        // arrows, and is reported by name.
        for (auto& one : ring.places)
            EXPECT_TRUE(std::ranges::count(reached, &one)) << name << ": " << one.object->name;
    });
}

TEST_F(Keyboard, EnterLeavesAPageWithOnlyABackButton) {
    Start([] { Tutorial::Skip(); });
    const auto about = AboutUsWnd::Open();
    Wait(1);
    for (int key : {SDLK_DOWN, SDLK_RETURN}) Press(key);
    EXPECT_FALSE(about);
}

TEST_F(Keyboard, CanLeaveEveryWindow) {
    ShowEachWindow([](const std::string& name) {
        // A control may belong to the home screen behind the sample, so its window is compared by
        // name.
        const auto isInWindow = [&](const Ref<Control>& one) {
            const auto window = one->object().Above<Window>();
            return window && window->object().name == name;
        };
        if (std::ranges::none_of(Reachable(), isInWindow)) return; // the window has no buttons, or has closed by itself
        const auto before = OpenWindows();
        // Tries Escape first, then Enter twice, as the first one may only show the ring, and then
        // both again for a window that needs more steps. As soon as the open windows differ, the
        // remaining keys are left out, so that they don't act on what lies behind.
        for (int key : {SDLK_ESCAPE, SDLK_RETURN, SDLK_RETURN, SDLK_ESCAPE, SDLK_RETURN})
            if (OpenWindows() == before) Press(key);
        EXPECT_NE(before, OpenWindows()) << name;
    });
}
