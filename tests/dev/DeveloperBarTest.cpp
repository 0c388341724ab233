/*
 * Plays level 1007 with simulated key presses and checks which of them change the run, the clock
 * and the tempo display. The fixture's helper steps once after each press, so that one key is
 * handled before the next.
 */
#include "dev/DeveloperBar.h"

#include "engine/base/Numbers.h"
#include "support/Play.h"
#include "ui/UIRoot.h"

namespace {

struct DeveloperKeys : Play {
    static void Press(int key) {
        PressKey(key);
        Step();
    }
};

TEST_F(DeveloperKeys, NeedTheDeveloperBar) {
    OpenLevel(1007);
    for (int key : {'q', 'g'}) Press(key);
    EXPECT_FALSE(game()->run.steersItself);
    EXPECT_EQ(1, performance()->clock.speed);
    DeveloperBar::Show();
    for (int key : {'q', 'g'}) Press(key);
    EXPECT_TRUE(game()->run.steersItself);
    EXPECT_EQ(5, performance()->clock.speed);
    for (int key : {'w', 'h'}) Press(key);
    EXPECT_FALSE(game()->run.steersItself);
    EXPECT_EQ(1, performance()->clock.speed);
}

TEST_F(DeveloperKeys, RShowsTheTempoOfTheSong) {
    OpenLevel(1007);
    DeveloperBar::Show();
    Press('r');
    Messages::LevelStart();
    Wait(8);
    const auto rhythm = UIRoot::Instance().object().Below<RhythmView>();
    ASSERT_TRUE(rhythm);
    const float beatsPerMinute = game()->level.song->BPM;
    // Only the first three characters are read as the number; text that is no number counts as 0
    // and fails.
    EXPECT_NEAR(beatsPerMinute, Numbers::Read<float>(rhythm->object().Get<Text>()->text.substr(0, 3)).value_or(0), 2);
}

} // namespace
