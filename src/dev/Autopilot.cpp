/*
 * Each late frame turns the state of the song into at most one touch event, so the level is
 * steered through the same input as by a player. While no song exists, it taps the diamond rain
 * instead. The steering methods return a sideways offset from the middle of the screen in
 * playfield widths, and `Hold` turns it into a press, move or release. `isTouching` and `drift`
 * carry the finger's state and its correction from one frame to the next.
 */
#include "dev/Autopilot.h"

#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "level/LevelSettings.h"
#include "level/Simulation.h"
#include "play/GameScene.h"
#include "side/DiamondRainWnd.h"
#include "side/LanternRange.h"

REGISTER(Autopilot)

void Autopilot::OnLateFrame() {
    const auto song = Performance::Instance();
    if (!song) return TapDiamonds();
    const auto range = LanternRange::Instance();
    const bool isWaiting = !song->HasStarted() && (!range || range->IsReady());
    Hold(song->IsPlaying(), isWaiting, !song->IsPlaying() ? 0 : range ? SteerBelowLanterns() : Steer());
}

/// Holds the finger down while the song plays. Before that, taps the start button.
void Autopilot::Hold(bool isPlaying, bool isWaiting, float sideways) {
    // While waiting, the finger goes down in one frame and up in the next, which makes complete
    // taps. If it is still down when nothing is left to hold, one release is sent before the
    // events stop.
    const bool isHolding = isPlaying || (isWaiting && !isTouching);
    if (!isHolding && !isTouching) return;
    const vec2 screen = Screen::Size();
    constexpr float height = 0.1f; // where the start button is, as a fraction of the screen's height
    const float playfieldWidth = LevelSettings::playfieldWidth * Canvas::PixelsPerUnit();
    const vec2 place{screen.x / 2 + sideways * playfieldWidth, height * screen.y};
    Input::Feed({.kind = !isTouching ? InputEvent::Press
                         : isHolding ? InputEvent::Move
                                     : InputEvent::Release,
                 .position = place});
    isTouching = isHolding;
}

/// Taps in the diamond rain, about as fast as a player.
void Autopilot::TapDiamonds() {
    constexpr int framesPerTap = 10;
    const auto rain = DiamondRainWnd::Instance();
    if (!rain || !rain->isRaining() || Time::frame % framesPerTap) return;
    const vec2 place = vec2(Screen::Size()) * vec2(Random::Between(0.1f, 0.9f), Random::Between(0.15f, 0.7f));
    for (auto kind : {InputEvent::Press, InputEvent::Release}) Input::Feed({.kind = kind, .position = place});
}

float Autopilot::Steer() {
    const auto game = GameScene::Instance();
    const LevelRun& run = game->run;
    const auto clock = float(Performance::Instance()->clock.seconds);
    const float step = float(Performance::Instance()->clock.speed) / 60;
    const float steeringSpeed = LevelSettings::steeringSpeed;
    const float missing = Simulation::PathAt(run, clock) + offCentre - run.x;
    // Adds a tenth of the miss each frame, so a lasting offset wears off gradually. With a miss of
    // 0.5 units and a steering speed of 5, the finger shifts by 0.01 playfield widths.
    drift = run.CanSteer() ? drift + 0.1f * missing / steeringSpeed : 0;
    return Simulation::FingerAt(run, clock + step, steeringSpeed, step) - 0.5f + drift;
}

float Autopilot::SteerBelowLanterns() {
    const LanternRun& run = LanternRange::Instance()->run;
    // Back to the middle once the last lantern is lit. Without a finger down there is nothing to
    // correct, so no drift may build up.
    if (run.lanterns.empty() || run.lanterns.back().state >= Lantern::Lit || !isTouching) return drift = 0;
    return drift += (run.TargetX() + offCentre - run.x - run.steering.lag) / LevelSettings::steeringSpeed;
}
