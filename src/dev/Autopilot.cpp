#include "dev/Autopilot.h"

#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "level/GameScene.h"
#include "level/Simulation.h"

void Autopilot::OnLateFrame() {
    auto game = GameScene::Instance();
    if (!game) return;
    const vec2 screen = Screen::Size();
    const auto clock = float(game->mPassedTime.seconds);
    const float share = game->IsPlaying ? Simulation::FingerAt(game->run, clock + 1 / 60.0f) : 0.5f;
    const vec2 place{share * screen.x, 0.2f * screen.y};
    // until the song plays it taps
    const auto kind = !touches ? InputEvent::Press : game->IsPlaying ? InputEvent::Move : InputEvent::Release;
    Input::Feed({.kind = kind, .position = place});
    touches = kind != InputEvent::Release;
}
