/*
 * Opens windows that the usual flow of a level no longer shows, and checks that they still move
 * the run on correctly. `Begin` brings a level to a playing run, `WindowSample` or the window's
 * own `Open` puts a window over it, and the tests follow the state of the performance from there.
 * The run has to be playing first, because these windows stop it, continue it or end it.
 */
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "dev/WindowSample.h"
#include "level_ui/InGameTutorialWnd.h"
#include "level_ui/ReviveNewWnd.h"
#include "level_ui/SettlementWnd.h"
#include "support/Play.h"
#include "ui/MessageBoxWnd.h"

using State = Performance::State;

namespace {

/// Tests windows that only the workshop opens, most of them over a running level.
struct OlderWindows : Play {
    void Begin() {
        OpenLevel(1007);
        Tutorial::Skip();
        // The run starts by message, without a window before it that would have to be tapped away.
        Messages::LevelStart();
        Wait(5);
        ASSERT_TRUE(performance()->IsPlaying()) << log;
    }
};

TEST_F(OlderWindows, TheOlderReviveWindowContinuesOrEndsTheRun) {
    Begin();
    WindowSample::Open("ReviveNewWnd");
    ASSERT_TRUE(WaitUntil([] { return performance()->state == State::Fallen; }, 2)) << log;
    EXPECT_FALSE(windows.contains("ReviveWnd")) << "only one revive window opens";
    Tap(*ReviveNewWnd::Instance()->btnContinue);
    EXPECT_TRUE(WaitUntil([] { return performance()->IsPlaying(); }, 5));
    EXPECT_FALSE(ReviveNewWnd::Instance());

    // The same run falls a second time after its revive, now without an answer, so the countdown
    // decides.
    WindowSample::Open("ReviveNewWnd");
    EXPECT_TRUE(WaitUntil([] { return performance()->state == State::Over; }, 7)) << "the run ends when the time is up";
    EXPECT_TRUE(windows.contains("SettlementWndNew"));
}

TEST_F(OlderWindows, ACoveredReviveWindowWaitsForThePlayer) {
    Begin();
    WindowSample::Open("ReviveNewWnd");
    Wait(3);
    WindowSample::Open("SettingWnd");
    Wait(1);
    WindowRegistry::Find("SettingWnd")->Close();
    // These 8 s alone are longer than the 7 s in which the test above expects the run to end. Once
    // the window has been covered, it waits for an answer instead of counting on.
    Wait(8);
    EXPECT_EQ(State::Fallen, performance()->state);
    Tap(*ReviveNewWnd::Instance()->btnContinue);
    EXPECT_TRUE(WaitUntil([] { return performance()->IsPlaying(); }, 10));
}

TEST_F(OlderWindows, AResultPaysOnceAndCanRestartTheSong) {
    Begin();
    const int diamonds = PlayerAccount::diamonds;
    // A known amount was collected, but the expected pay is read from `result`, which holds what
    // the run is really worth.
    game()->run.score.diamonds = 7;
    WindowSample::Open("SettlementWnd");
    auto result = SettlementWnd::Instance();
    ASSERT_TRUE(result) << log;
    EXPECT_EQ(State::Over, performance()->state);
    EXPECT_FALSE(windows.contains("SettlementWndNew"));
    // Leaves time for a second payment, which would break the sum below.
    Wait(5);
    EXPECT_EQ(diamonds + game()->result.diamonds, PlayerAccount::diamonds);
    EXPECT_EQ(game()->result.diamonds, result->reward->value);
    EXPECT_EQ(game()->run.score.total, result->score->value) << "the real score, not a sample";
    // Only one of the two replay buttons needs to be shown, so the first is used if it is visible
    // and the second if not.
    Tap(*result->btnReplay[result->btnReplay[0]->isShown() ? 0 : 1]);
    EXPECT_TRUE(WaitUntil([] { return performance()->state == State::Waiting; }, 3));
    EXPECT_TRUE(WaitUntil([] { return !SettlementWnd::Instance(); }, 2));
}

TEST_F(OlderWindows, ALessonShowsItsTextsOnTimeAndThenWaits) {
    Begin();
    // The times are absolute on the clock of the run. The checks come at about 0.5, 1.5 and 2.5 s:
    // in the middle of the first text, in the middle of the second, and after both. The third text
    // ended a second before the lesson opened, so its slot must never appear.
    const auto now = float(performance()->clock.seconds);
    InGameTutorialWnd::Open({{.startTime = now, .endTime = now + 1, .content = "first"},
                             {.startTime = now + 1, .endTime = now + 2, .content = "second"},
                             {.startTime = now - 2, .endTime = now - 1, .slot = 1, .content = "too late"}});
    auto lesson = InGameTutorialWnd::Instance();
    Wait(0.5f);
    EXPECT_EQ("first", lesson->text[0]->text);
    EXPECT_TRUE(lesson->slot[0]->isShown());
    EXPECT_FALSE(lesson->slot[1]->isShown());
    Wait(1);
    EXPECT_EQ("second", lesson->text[0]->text);
    EXPECT_TRUE(lesson->slot[0]->isShown());
    Wait(1);
    EXPECT_FALSE(lesson->slot[0]->isShown());
    // After its last text the lesson holds the run until the player presses the button.
    EXPECT_EQ(State::Held, performance()->state);
    Tap(*lesson->btnSkip);
    EXPECT_TRUE(performance()->IsPlaying());
}

TEST_F(OlderWindows, TheSmallBoxClosesAfterOneAnswer) {
    // The box needs no level, so the game just starts without the tutorial.
    Start([] { Tutorial::Skip(); });
    Wait(1);
    int answers = 0;
    auto box = MessageBoxWnd1::Open();
    box->Ask(UIRoot::Instance(), {.content = "Really?", .cancel = "No", .onOk = [&] { ++answers; }});
    Wait(0.5f);
    Tap(*box->btnOk);
    EXPECT_EQ(1, answers);
    EXPECT_FALSE(MessageBoxWnd1::Instance());
}

} // namespace
