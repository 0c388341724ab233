/*
 * Opens the window for the steering speed, moves the mouse over its preview and taps its controls,
 * then reads the ball's place and the chosen speed.
 */
#include "level_ui/SensitiveWnd.h"

#include "engine/input/Input.h"
#include "level/LevelSettings.h"
#include "support/Play.h"

TEST_F(Play, TheSteeringPreviewFollowsTheMouse) {
    Start();
    WindowRegistry::CloseAll();
    auto window = SensitiveWnd::Open();
    const auto point = [](float x) {
        // Canvas units have 0 in the middle and must become pixels for the input. The wait gives
        // the ball time to follow.
        Input::Feed({.kind = InputEvent::Hover, .position = Canvas::ToPixels({x, 0})});
        Wait(0.5f);
    };
    point(0);
    EXPECT_EQ(0, window->ball->position.x);
    point(100);
    // The ball goes further than the mouse, in both directions.
    EXPECT_GT(window->ball->position.x, 100);
    point(-100);
    EXPECT_LT(window->ball->position.x, -100);
}

TEST_F(Play, SteeringHasPresetsAndACustomSpeed) {
    Start();
    WindowRegistry::CloseAll();
    auto open = [&] {
        auto window = SensitiveWnd::Open();
        Wait(0.5f);
        return window;
    };
    auto window = open();
    EXPECT_TRUE(window->preset[1]->on);
    Tap(*window->preset[2]);
    EXPECT_EQ(40, LevelSettings::steeringSpeed);
    // The middle is 35, the same speed as the medium preset, yet touching the slider selects the
    // custom speed.
    Tap(*window->speed); // taps the middle of the slider
    EXPECT_EQ(35, LevelSettings::steeringSpeed);
    EXPECT_TRUE(window->custom->on);
    window->speed->Set(37);
    Tap(*window->btnClose);
    // The window must be gone, so that the next `open` has to restore 37 from the settings.
    ASSERT_FALSE(SensitiveWnd::Instance());

    window = open();
    EXPECT_TRUE(window->custom->on);
    EXPECT_EQ(37, LevelSettings::steeringSpeed);
    window->Close();
    // Leaves 37 as a speed that belongs to no preset.
    LevelSettings::isCustomSpeed = false;
    EXPECT_TRUE(open()->preset[1]->on);
    EXPECT_EQ(35, LevelSettings::steeringSpeed) << "an unknown speed becomes the medium preset";
}
