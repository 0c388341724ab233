/*
 * Plays a level with its real windows and checks display, pausing, steering and guides. An
 * autopilot keeps the run alive while time passes, so tests can wait for seconds without falling.
 * Tests that steer by themselves must first remove it and release its touch. Continuing after a
 * pause goes through a countdown of about three seconds, which explains many of the waiting times.
 */
#include "core/Messages.h"
#include "core/Tutorial.h"
#include "dev/QuickStart.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/store/Store.h"
#include "level/LevelSettings.h"
#include "level_ui/GuideNewWnd.h"
#include "level_ui/GuideWnd.h"
#include "level_ui/InGameWnd.h"
#include "level_ui/PauseWnd.h"
#include "level_ui/PrepareWnd.h"
#include "support/Play.h"

#include <SDL_keycode.h>

using State = Performance::State;

namespace {

/// A level with its real windows, a few seconds after its start.
struct InGame : Play {
    // Skips the tutorial, starts a song and lets it play for 8 seconds, so that tests begin with a
    // score and a combo.
    InGame() {
        Store::Open(Files::Saves("songroad.db"));
        Tutorial::Skip();
        QuickStart::Play(1007);
        auto object = SceneObject::New("pilot");
        // The pilot is made while the level is still to come, so it has to survive the change of
        // scene.
        object->SurviveSceneChanges();
        pilot = &object->Add<Autopilot>();
        WaitUntil([] { return game() && performance()->IsPlaying(); }, 5);
        Wait(8);
    }
    static Ref<InGameWnd> display() { return InGameWnd::Instance(); }
    static bool isPaused() { return PauseWnd::Instance() && performance()->state == State::Paused; }
};

} // namespace

TEST_F(InGame, TheDisplayMatchesTheRun) {
    const RunScore& score = game()->run.score;
    // Makes sure that there is something to compare, since a display stuck at 0 would match a run
    // without points.
    ASSERT_GT(score.combo, 2);
    // While paused, the run no longer changes, so the display has time to reach the same numbers.
    Messages::LevelPause();
    Wait(0.5f);
    EXPECT_EQ(score.total, display()->scoreText->value);
    EXPECT_EQ(score.combo, display()->comboCount->value);
    EXPECT_EQ("3/3", display()->lives->livesText->text);
    EXPECT_FLOAT_EQ(game()->GetProgress(), display()->progress->progressBar->value);
}

TEST_F(InGame, ATouchSkipsTheCountdown) {
    Messages::LevelPause();
    Wait(0.5f);
    Tap(*PauseWnd::Instance()->btnContinue);
    Wait(0.5f);
    // Half a second is too short for the countdown, so it's the touch that starts the run below.
    EXPECT_FALSE(performance()->IsPlaying());
    Tap(*display()->countDownPanel->btnSkip);
    EXPECT_TRUE(performance()->IsPlaying());
    Wait(0.5f);
    // Skipping must leave the run's clock in step with the song, to within 5 ms.
    EXPECT_NEAR(0, performance()->clockError(), 0.005);
    EXPECT_FALSE(display()->countDownPanel->isShown());
}

// Pauses during play, during the countdown and by minimising the window. Each time the song must
// go back to the start of the same hop, and not lose or gain time with repeated pauses.
TEST_F(InGame, TheSongResumesInTimeAfterEveryPause) {
    Tap(*display()->btnPause);
    ASSERT_TRUE(isPaused());
    const double hopStart = game()->run.hop.start;
    Wait(2);
    Tap(*PauseWnd::Instance()->btnContinue);
    EXPECT_FALSE(PauseWnd::Instance());
    Wait(1);
    // One second after continuing, the count has gone from 3 to 2.
    EXPECT_EQ(2, display()->countDownPanel->countDownText->value);

    Tap(*display()->btnPause); // during the countdown
    // Longer than the countdown, to show that the pause has really stopped it.
    Wait(5);
    ASSERT_TRUE(isPaused());
    EXPECT_FALSE(display()->countDownPanel->isShown());
    Tap(*PauseWnd::Instance()->btnContinue);
    Wait(2);
    Minimise();
    Wait(5);
    ASSERT_TRUE(isPaused());
    // The clock stands where the interrupted hop began, even after the pauses that followed,
    // because no countdown has finished since.
    EXPECT_EQ(hopStart, performance()->clock.seconds);

    Tap(*PauseWnd::Instance()->btnContinue);
    Wait(4);
    EXPECT_TRUE(performance()->IsPlaying());
    EXPECT_TRUE(display()->btnPause->isShown());
    EXPECT_EQ(1, display()->group().alpha);
    ExpectInTime("after three pauses");
}

TEST_F(InGame, TheBackKeyPausesAndResumes) {
    const auto press = [] {
        PressKey(SDLK_ESCAPE);
        Wait(0.5f);
    };
    press();
    EXPECT_TRUE(isPaused());
    press();
    EXPECT_FALSE(PauseWnd::Instance());
    // With the half second in `press`, this is longer than the countdown.
    Wait(3);
    EXPECT_TRUE(performance()->IsPlaying());
}

// Moves the pointer by 60 pixels in three windows whose playfield is equally wide, and expects the
// same distance on the road. The widest window has the same height as the first, and the extra
// width must not change the steering.
TEST_F(InGame, SteeringIsTheSameInEveryWindowSize) {
    // The pilot would go on steering and spoil the distances, and its last touch might still be
    // held.
    pilot->object().Destroy();
    Input::Feed({.kind = InputEvent::Release});
    std::vector<float> distances;
    for (ivec2 size : {ivec2(577, 1026), ivec2(1824, 1026), ivec2(577, 1300)}) {
        Screen::Open({.size = size, .draws = false});
        const auto distanceAfter = [&](const std::function<void()>& move) {
            game()->run.x = 0;
            game()->run.steering.Release();
            // The ball leaves the usual path here, and a fall would end the measurement.
            game()->run.widths.isInvincible = true;
            Wait(0.1f);
            move();
            Wait(0.4f);
            return game()->run.x;
        };
        const auto feed = [&](InputEvent::Kind kind, float x) {
            // Positions are given from the middle of the window, so the same moves fit each size.
            Input::Feed({.kind = kind, .position = {float(size.x) / 2 + x, 300}});
            Step();
        };
        // Gives the pointer a known place first, so that the next hover is a move of 60 pixels and
        // not a jump from somewhere else.
        feed(InputEvent::Hover, 0);
        distances.push_back(distanceAfter([&] { feed(InputEvent::Hover, 60); }));
        distances.push_back(distanceAfter([&] {
            // Pressing at 60 must not move the ball by itself. Only the drag from 60 to 120
            // counts, which is again 60 pixels.
            feed(InputEvent::Press, 60);
            feed(InputEvent::Move, 120);
            feed(InputEvent::Release, 120);
        }));
        const auto press = [](InputEvent::Kind kind, int key) { Input::Feed({.kind = kind, .key = key}); };
        EXPECT_LT(distanceAfter([&] {
                      press(InputEvent::KeyDown, SDLK_LEFT);
                      Wait(0.2f);
                      press(InputEvent::KeyUp, SDLK_LEFT);
                  }),
                  -2);
        EXPECT_TRUE(performance()->IsPlaying());
    }
    const float expected = LevelSettings::usualSteeringSpeed * 60 / 577; // 60 pixels on a playfield 577 pixels wide
    for (float distance : distances) EXPECT_NEAR(expected, distance, 0.02f);
}

// Holds the right arrow for 0.1 s at three speeds. The limits ask for a clear difference but not
// for proportional distances, so the ball may take time to speed up.
TEST_F(InGame, TheSteeringSpeedAppliesToArrowKeys) {
    pilot->object().Destroy();
    Input::Feed({.kind = InputEvent::Release});
    const auto distanceAt = [](float speed) {
        LevelSettings::steeringSpeed = speed;
        game()->run.x = 0;
        game()->run.steering.Release();
        game()->run.widths.isInvincible = true;
        for (auto kind : {InputEvent::KeyDown, InputEvent::KeyUp}) {
            Input::Feed({.kind = kind, .key = SDLK_RIGHT});
            // Runs once with the key down and once after its release, so the distance includes
            // what the ball still covers after letting go.
            Wait(0.1f);
        }
        return game()->run.x;
    };
    const float slow = distanceAt(10), usual = distanceAt(35), quick = distanceAt(60);
    EXPECT_LT(1.3f * slow, usual);
    EXPECT_LT(1.2f * usual, quick);
}

// Uses Play directly, because the constructor of InGame skips the tutorial and this test needs a
// new player.
TEST_F(Play, NewPlayersSeeHowToSteerAndStartWithAnyTouch) {
    Store::Open(Files::Saves("songroad.db"));
    QuickStart::Play(1007);
    ASSERT_TRUE(WaitUntil([] { return bool(GuideWnd::Instance()); }, 5));
    Wait(1);
    EXPECT_EQ(Performance::State::Waiting, performance()->state);
    EXPECT_FALSE(PrepareWnd::Instance());
    // A place away from any particular button, since a touch anywhere should start the run.
    Input::Feed({.kind = InputEvent::Press, .position = {100, 900}});
    Wait(0.1f);
    EXPECT_TRUE(performance()->IsPlaying());
    EXPECT_FALSE(GuideWnd::Instance());
}

TEST_F(InGame, TheGuidesButtonContinuesTheRun) {
    GuideNewWnd::Open();
    EXPECT_EQ(State::Held, performance()->state);
    Wait(0.1f);
    Tap(*GuideNewWnd::Instance()->btnGo);
    EXPECT_TRUE(performance()->IsPlaying());
    EXPECT_FALSE(GuideNewWnd::Instance());
}

TEST_F(InGame, ThePauseWindowCanRestartOrEndTheRun) {
    Tap(*display()->btnPause);
    Wait(0.5f);
    Tap(*PauseWnd::Instance()->btnRestart);
    EXPECT_FALSE(PauseWnd::Instance());
    // The run was more than 8 seconds in, so a clock below 1 shows that it began again.
    EXPECT_LT(performance()->clock.seconds, 1);

    ASSERT_TRUE(WaitUntil([] { return performance()->IsPlaying(); }, 5));
    Wait(3);
    Tap(*display()->btnPause);
    Wait(0.5f);
    Tap(*PauseWnd::Instance()->btnBack);
    EXPECT_TRUE(WaitUntil([] { return performance()->state == State::Over; }, 3));
    // Ending the run also takes away its display.
    EXPECT_FALSE(InGameWnd::Instance());
}

TEST_F(InGame, LivesAreShownAsHearts) {
    auto lives = display()->lives;
    const auto hearts = [&] {
        int lit = 0;
        // Lit hearts are recognised by their colour, so a change of that style colour has to be
        // made here too.
        for (auto& heart : lives->object().AllBelow<Image>()) lit += heart->colour == Style::Colour("rose");
        return lit;
    };
    const Colour normal = lives->livesText->colour;
    lives->Show(1, 3);
    EXPECT_EQ(1, hearts());
    EXPECT_FALSE(lives->livesText->colour == normal);
    // One life of three is left, and the text shows the loss of 1 - 3 = -2.
    EXPECT_EQ("-2", lives->lostText->object().Get<Text>()->text);
    lives->Show(6, 6); // a ball with extra lives
    EXPECT_EQ(6, hearts());
    Messages::LevelReduceHp(0, 6);
    EXPECT_EQ(6, hearts()) << "a fall shows no loss";
    Messages::LevelReduceHp(3, 6);
    EXPECT_EQ(3, hearts()) << "a revive brings back fewer lives";
    // Still the text from the first call. Counting the step from 6 to 3 as a loss would have made
    // it -3.
    EXPECT_EQ("-2", lives->lostText->object().Get<Text>()->text) << "a revive shows no loss";
}
