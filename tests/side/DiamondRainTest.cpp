/*
 * Plays the diamond rain through its windows and checks the diamonds on the account, the countdown
 * and the limit of one game a day. Each test begins with StartOn(), which sets the date and opens
 * the activity window; Enter() then taps the card and waits until it rains, and Catch() feeds the
 * taps. The account is shared state, so results are compared with a balance read beforehand. A
 * second StartOn() within a test starts the game again and shows what was saved.
 */
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/WeaponTable.h"
#include "engine/input/Input.h"
#include "engine/object/Hooks.h"
#include "side/ActivityWnd.h"
#include "side/DiamondRainWnd.h"
#include "side/ThreeGemWnd.h"
#include "support/Play.h"

#include <SDL_keycode.h>

namespace {

struct DiamondRainTest : Play {
    void StartOn(int day) {
        Start([=] {
            Tutorial::Skip();
            Calendar::Set(Calendar::At(2026, 3, day, 12));
        });
        Wait(0.5f);
        WindowRegistry::CloseAll({"MainUIWnd"}); // closes the greetings
        ActivityWnd::Open();
        Wait(1);
    }
    // Finds the card by the text of its title. Without a match the Ref is empty, and CanPlay() and
    // Enter() dereference it directly, so the activity window must be open before they are called.
    static Ref<ActivityCard> Card() {
        for (auto& card : ActivityWnd::Instance()->object().AllBelow<ActivityCard>())
            if (card->title->text == "@side_rain") return card;
        return {};
    }
    static bool CanPlay() { return Card()->btnPlay->isShown(); }
    static Ref<DiamondRainWnd> rain() { return DiamondRainWnd::Instance(); }
    // The window is tested first because WaitUntil() already polls this before the window exists.
    static bool IsRaining() { return rain() && rain()->isRaining(); }

    void Enter() {
        Tap(*Card());
        ASSERT_TRUE(WaitUntil(IsRaining, 10)) << log;
    }
    /// Taps the screen with three fingers in turn.
    void Catch(int count) {
        // Twenty taps take a second. The 13th (i = 12) is back at x = 100 but at y = 450, so a
        // place is only repeated after 36 taps.
        for (int i = 0; i < count; ++i) {
            const vec2 place(100 + 40 * (i % 12), 300 + 50 * (i % 9));
            for (auto kind : {InputEvent::Press, InputEvent::Release})
                Input::Feed({.kind = kind, .finger = i % 3 + 1, .position = place});
            Wait(0.05f);
        }
    }
};

TEST_F(DiamondRainTest, EachTapCatchesADiamondAndItRainsOnceADay) {
    StartOn(1);
    const int before = PlayerAccount::diamonds;
    Tap(*Card());
    ASSERT_TRUE(WaitUntil([] { return bool(rain()); }, 10)) << log;
    Wait(1.5f);
    Catch(3);
    EXPECT_EQ(before, PlayerAccount::diamonds) << "nothing can be caught before the rain";
    ASSERT_TRUE(WaitUntil(IsRaining, 10)) << log;
    Catch(29);
    for (int key : {SDLK_UP, SDLK_RETURN, SDLK_SPACE}) { // the arrow key mustn't put the ring on the home button
        PressKey(key);
        Wait(0.1f);
    }
    // 29 taps and two of the three keys make 31.
    EXPECT_EQ(before + 31, PlayerAccount::diamonds);

    ASSERT_TRUE(WaitUntil([] { return !IsRaining(); }, 10)) << log;
    Tap(*rain()->panel->btnHome); // just before the result opens
    ASSERT_TRUE(WaitUntil([] { return bool(ThreeGemWnd::Instance()); }, 10)) << log;
    for (int more = 0; more < 20; ++more) { // the player keeps tapping after the end
        Tap(*ThreeGemWnd::Instance()->btnTriple);
        PressKey(SDLK_SPACE);
    }
    Wait(2);
    Catch(1);
    // None of the 20 early taps may have asked for a video: the button must ignore a player who is
    // still tapping for diamonds.
    EXPECT_EQ(0, PlayerAccount::videosRequested);
    for (int twice = 0; twice < 2; ++twice) Tap(*ThreeGemWnd::Instance()->btnTriple);
    ASSERT_TRUE(WaitUntil([=] { return PlayerAccount::diamonds != before + 31; }, 10)) << log;
    // 31 diamonds were already paid, so tripling adds another 62: 31 * 3 = 93. The second tap
    // mustn't pay again.
    EXPECT_EQ(before + 93, PlayerAccount::diamonds);
    Wait(2);
    for (int twice = 0; twice < 2; ++twice) Tap(*ThreeGemWnd::Instance()->btnDecline);
    ASSERT_TRUE(WaitUntil([] { return bool(ActivityWnd::Instance()); }, 10)) << log;
    Wait(1);
    EXPECT_EQ(before + 93, PlayerAccount::diamonds);
    EXPECT_FALSE(CanPlay());

    Calendar::Set(Calendar::At(2026, 3, 2)); // midnight passes with the window open
    Wait(0.1f);
    EXPECT_TRUE(CanPlay());
    StartOn(1);
    EXPECT_FALSE(CanPlay()) << "the clock was set back";
}

TEST_F(DiamondRainTest, PlayersWhoLeaveKeepTheirDiamonds) {
    StartOn(1);
    const int before = PlayerAccount::diamonds;
    Enter();
    Tap(*rain()->panel->btnHome);
    ASSERT_TRUE(WaitUntil([] { return bool(ActivityWnd::Instance()); }, 10)) << log;
    Wait(1);
    EXPECT_TRUE(CanPlay()) << "nothing was caught";

    Enter();
    Catch(5);
    StartOn(1); // quits in the middle of the rain
    // No result window was reached, so the diamonds must have been saved during the rain. Having
    // caught some also uses up the day, unlike the empty visit above.
    EXPECT_EQ(before + 5, PlayerAccount::diamonds);
    EXPECT_FALSE(CanPlay());
}

TEST_F(DiamondRainTest, TheBallsBuffAddsDiamonds) {
    StartOn(1);
    const auto* ball = WeaponTable::Instance().First([](auto& one) { return one.BuffList == "6003"; });
    ASSERT_TRUE(ball);
    PlayerAccount::ballInUse = ball->Id;
    Enter();
    const int before = PlayerAccount::diamonds;
    Catch(20);
    // The buff adds 2 to the 20 that were caught, and the panel shows the sum, not just the extra
    // ones.
    EXPECT_EQ(before + 22, PlayerAccount::diamonds);
    EXPECT_EQ(22, rain()->panel->bonusCount->value);
}

TEST_F(DiamondRainTest, TheHintsNameTheInputInUse) {
    StartOn(1);
    Enter();
    // This is a reference, so the checks below read the current text without looking it up again.
    const std::string& hint = rain()->hintText->object().Get<Text>()->text;
    EXPECT_EQ("@rain_hint", hint);
    Input::Feed({.kind = InputEvent::Hover, .position = {300, 300}});
    Wait(0.1f);
    EXPECT_EQ("@rain_hint_mouse", hint);
    Minimise();
    Wait(0.1f);
    EXPECT_EQ("@click_to_go_on", hint);
}

TEST_F(DiamondRainTest, StopsWhileTheGameIsMinimised) {
    StartOn(1);
    Enter();
    const int before = PlayerAccount::diamonds;
    Wait(4);
    Minimise();
    Wait(20);
    Catch(1);
    EXPECT_FALSE(IsRaining()) << "there is another countdown first";
    ASSERT_TRUE(WaitUntil(IsRaining, 5)) << log;
    // 4 s before the break, 3.5 s here, 0.2 s of taps and the last 0.5 s make 8.2 s, enough to end
    // the rain. The 20 s spent minimised don't count.
    Wait(3.5f);
    Catch(4);
    EXPECT_EQ(before + 4, PlayerAccount::diamonds);
    Wait(0.5f);
    EXPECT_FALSE(IsRaining());
}

TEST_F(DiamondRainTest, WaitsWhileAnotherProgramIsInFront) {
    StartOn(1);
    Tap(*Card());
    for (bool hasBegun : {false, true}) {
        // The first pass covers the countdown, when the time is still full at 1, and the second
        // one the rain after about 2 s. Losing the focus must stop both.
        const float left = hasBegun ? rain()->panel->time->value : 1;
        Hooks::Focus(false);
        Wait(20);
        Hooks::Focus(true);
        ASSERT_TRUE(rain()) << hasBegun << log;
        EXPECT_NEAR(left, rain()->panel->time->value, 0.01f);
        Catch(1);
        ASSERT_TRUE(WaitUntil(IsRaining, 5)) << hasBegun << log;
        Wait(2);
    }
}

} // namespace
