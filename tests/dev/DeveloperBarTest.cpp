#include "dev/DeveloperBar.h"

#include "engine/base/Numbers.h"
#include "engine/input/Input.h"
#include "support/Play.h"
#include "ui/UIRoot.h"

TEST_F(Play, DeveloperKeysNeedTheDeveloperBar) {
    OpenLevel(1007);
    const auto press = [](int key) {
        for (auto kind : {InputEvent::KeyDown, InputEvent::KeyUp}) Input::Feed({.kind = kind, .key = key});
        Step();
    };
    for (int key : {'q', 'g'}) press(key);
    EXPECT_FALSE(game()->run.steersItself);
    EXPECT_EQ(1, performance()->clock.speed);
    DeveloperBar::Show();
    for (int key : {'q', 'g'}) press(key);
    EXPECT_TRUE(game()->run.steersItself);
    EXPECT_EQ(5, performance()->clock.speed);
    for (int key : {'w', 'h'}) press(key);
    EXPECT_FALSE(game()->run.steersItself);
    EXPECT_EQ(1, performance()->clock.speed);

    press('r');
    Messages::LevelStart();
    Wait(8);
    const auto rhythm = UIRoot::Instance().object().Below<RhythmView>();
    ASSERT_TRUE(rhythm);
    const float BPM = game()->level.song->BPM;
    EXPECT_NEAR(BPM, Numbers::Read<float>(rhythm->object().Get<Text>()->text.substr(0, 3)).value_or(0), 2);
}
