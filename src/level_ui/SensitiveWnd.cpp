#include "level_ui/SensitiveWnd.h"

#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "engine/object/Register.h"
#include "level/LevelSettings.h"
#include "ui/OwnBall.h"
#include "world/BallLook.h"

#include <fmt/format.h>

#include <algorithm>

REGISTER(SensitiveWnd)

namespace {

constexpr std::array presets{30.0f, 35.0f, 40.0f};
constexpr float roadWidth = 14;         // units
constexpr float degreesPerUnit = 0.08f; ///< how far the ball leans, per unit from the middle

} // namespace

std::string SensitiveWnd::CurrentText() {
    constexpr std::array names{"@steering_low", "@steering_medium", "@steering_high"};
    for (size_t i = 0; i < presets.size() && !LevelSettings::isCustomSpeed; ++i)
        if (presets[i] == LevelSettings::steeringSpeed) return names[i];
    return "@steering_custom";
}

void SensitiveWnd::OnOpen() {
    layer = UILayer::Guide;
    ShowOwnBall(*ball->Below<BallModel>());
    const auto chosen = std::ranges::find(presets, *LevelSettings::steeringSpeed);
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
        custom->Set(true);
        Choose(value, true);
    };
    road->onDrag = [this](const Pointer& finger) { Steer(finger.moved.x); };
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

void SensitiveWnd::Steer(float moved) {
    const float width = road->rect().size().x, maxX = width / 2 - 60;
    const float distance = moved / LevelSettings::playfieldWidth * LevelSettings::steeringSpeed / roadWidth * width;
    ball->position.x = std::clamp(ball->position.x + distance, -maxX, maxX);
    ball->SetEuler({0, 0, -ball->position.x * degreesPerUnit});
}
