/*
 * Checks that a run paused by losing the focus stays paused after the focus returns, until the
 * player acts.
 */
#include "engine/object/Hooks.h"
#include "support/Play.h"

TEST_F(Play, LosingFocusPausesTheRun) {
    OpenLevel(1007);
    Messages::LevelStart();
    Wait(3);
    ASSERT_TRUE(Performance::Instance()->IsPlaying());
    Hooks::Focus(false);
    EXPECT_EQ(Performance::State::Paused, Performance::Instance()->state);
    Hooks::Focus(true);
    Wait(5);
    EXPECT_EQ(Performance::State::Paused, Performance::Instance()->state) << "the game must wait for the player";
}
