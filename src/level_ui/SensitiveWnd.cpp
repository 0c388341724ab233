/*
 * Edits the steering speed and shows its effect at once on a ball that can be steered inside the
 * window. Presets, the custom toggle and the slider all go through Choose, which writes to
 * LevelSettings and keeps the slider and its number in step. OnFrame reads the speed from there
 * again, so a change takes effect on the next frame.
 */
#include "level_ui/SensitiveWnd.h"

#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "level/LevelSettings.h"
#include "ui/OwnBall.h"
#include "world/BallLook.h"

#include <fmt/format.h>

#include <algorithm>

REGISTER(SensitiveWnd)

namespace {

constexpr std::array presets{30.0f, LevelSettings::usualSteeringSpeed, 40.0f};
constexpr float roadWidth = 14;         ///< width of the road in this window, in units of the world
constexpr float degreesPerUnit = 0.08f; ///< how much the ball leans for each screen unit from the middle

} // namespace

std::string SensitiveWnd::CurrentText() {
    constexpr std::array names{"@steering_low", "@steering_medium", "@steering_high"};
    // The exact comparison works because Choose stores the preset's own value. A custom speed of
    // 30 skips the loop and is still called custom.
    for (size_t i = 0; i < presets.size() && !LevelSettings::isCustomSpeed; ++i)
        if (presets[i] == LevelSettings::steeringSpeed) return names[i];
    return "@steering_custom";
}

void SensitiveWnd::OnOpen() {
    layer = UILayer::Guide;
    ShowOwnBall(*ball->Below<BallModel>());
    const auto chosen = std::ranges::find(presets, *LevelSettings::steeringSpeed);
    // A speed that is neither custom nor a preset falls back to the medium one, and Choose below
    // saves that.
    const size_t selected = chosen == presets.end() ? 1 : size_t(chosen - presets.begin());
    Choose(LevelSettings::isCustomSpeed ? *LevelSettings::steeringSpeed : presets[selected],
           LevelSettings::isCustomSpeed);
    (LevelSettings::isCustomSpeed ? custom : preset[selected])->on = true;

    for (size_t i = 0; i < preset.size(); ++i)
        preset[i]->onChanged = [this, i](bool on) {
            if (on) Choose(presets[i], false);
        };
    custom->onChanged = [this](bool on) {
        if (on) Choose(speed->value, true);
    };
    speed->onChanged = [this](float value) {
        // Touching the slider makes the speed custom, even if its value equals a preset.
        custom->Set(true);
        Choose(value, true);
    };
    ballOnRight->on = PlayerAccount::ballSide == 1;
    ballOnRight->onChanged = [](bool on) { PlayerAccount::ballSide = on; };
    btnClose->onClick = [this] { Close(); };
    btnDelay->onClick = [this] {
        Close();
        Windows::AdjustDelayWnd.Open();
    };
}

void SensitiveWnd::Choose(float steeringSpeed, bool isCustom) {
    LevelSettings::steeringSpeed = steeringSpeed;
    LevelSettings::isCustomSpeed = isCustom;
    speed->value = steeringSpeed;
    speedText->text = fmt::format("{:.0f}", steeringSpeed);
}

/// Steers the ball with a finger or the mouse, as in a run.
void SensitiveWnd::OnFrame() {
    // Keeps the middle of the ball at least 60 screen units away from the road's edges.
    const float width = road->rect().size().x, maxX = width / 2 - 60;
    const float unit = width / roadWidth; // a unit of the world, in units of the screen
    // Steering works in units of the world, so the position is divided by `unit` on the way in and
    // multiplied on the way out. On a road 700 wide, `unit` is 50 and the ball can go 290 / 50 =
    // 5.8 units to either side.
    ball->position.x =
        unit * steering.Move(Input::Pointing(), LevelSettings::playfieldWidth * Canvas::PixelsPerUnit(),
                             ball->position.x / unit, maxX / unit, LevelSettings::steeringSpeed, Time::realDelta);
    // A ball 100 units right of the middle is turned by -8 degrees.
    ball->SetEuler({0, 0, -ball->position.x * degreesPerUnit});
}
