/*
 * Drives a level in a loop: Initialize loads and builds it, ResetPlay puts everything at the
 * start, and a touch lets PlayGame start the clock and the music. Each frame then steers, judges
 * the landings that are due and shows the result. A miss or the end of the road starts a routine
 * that waits and calls ResetPlay again.
 */
#include "level/GameScene.h"

#include "core/GameContext.h"
#include "data/PlayerAccount.h"
#include "data/WeaponTable.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/store/Files.h"
#include "engine/time/Time.h"
#include "level/Simulation.h"

REGISTER(GameScene)

namespace {

constexpr float fallSeconds = 1;
constexpr float finishSeconds = 2.5f;

Global<Ref<GameScene>> instance;

} // namespace

Ref<GameScene> GameScene::Instance() { return *instance; }

void GameScene::OnCreate() { *instance = this; }

void GameScene::Initialize(std::string_view name) {
    const auto file = [&](std::string_view folder, std::string_view ending) {
        return Files::Assets(fmt::format("{}/{}.{}", folder, name, ending));
    };
    song = Songs::Load(file("songs", "flac"));
    // A chart that can't be read becomes empty text, which ReadChart answers with a complaint and
    // no notes.
    chart = ReadChart(Files::Read(file("charts", "txt")).value_or(""));
    for (const std::string& complaint : chart.complaints) Log::Warning("chart of {}: {}", name, complaint);

    auto* weapon = WeaponTable::Instance().GetItem(PlayerAccount::SelectedWeaponId);
    world = &object().GetOrAdd<LevelWorld>();
    world->Build({.world = GameContext::lockScene ? *GameContext::lockSceneId : GameContext::SceneIdList.front(),
                  .ball = weapon ? weapon->Model() : "",
                  .BPM = 100,
                  .FirstBPM = chart.notes.empty() ? 0 : chart.notes.front().StartTime});
    ResetPlay();
}

void GameScene::ResetPlay() {
    IsPlaying = false;
    mPassedTime.running = false;
    // Has to happen before Show below, which places everything by this clock.
    mPassedTime.seconds = 0;
    music.Stop();
    missedFor = -1;
    world->Begin();
    run.Start(chart.notes, {}, 1);
    Show();
}

void GameScene::PlayGame() {
    // A touch before the song has loaded does nothing; the player can touch again.
    if (IsPlaying || !song->done) return;
    IsPlaying = true;
    music.clip = song->clip;
    // Miss has faded the volume to 0 in the previous try.
    music.volume = 1;
    mPassedTime.running = true;
    music.Follow(mPassedTime);
}

void GameScene::OnFrame() {
    // No touch starts the level during the fall or the wait after the finish: missedFor blocks the
    // first, the state of the run the second.
    if (!IsPlaying && missedFor < 0 && run.state == LevelRun::State::Playing)
        for (const Finger& finger : Input::Fingers())
            if (finger.phase == Finger::Began && !finger.overUi) PlayGame();
    if (IsPlaying) {
        // Steering comes first, so landings in this frame are judged with the newest position.
        Steer();
        // A long frame can span several landings; each is judged in turn.
        while (auto landing = run.Land(float(mPassedTime.seconds))) {
            world->Land(run, *landing, float(mPassedTime.seconds));
            OnLanding(*landing);
            if (landing->result == BlockHitResult::Dead) return Miss();
        }
        if (run.state == LevelRun::State::Finished) {
            // The clock is left running, so Show still gets an advancing time while Finish waits.
            IsPlaying = false;
            Run(Finish());
        }
    }
    if (missedFor >= 0) missedFor += Time::delta;
    Show();
}

void GameScene::Steer() {
    if (!run.InputIsEnable()) return steering.Release();
    run.x = steering.Move(Input::Fingers(), float(Screen::Size().x), run.x, run.range, Simulation::PlayerSpeed);
}

void GameScene::Show() {
    world->Show(run, float(mPassedTime.seconds), missedFor >= 0 ? std::optional(missedFor) : std::nullopt);
}

void GameScene::Miss() {
    ++misses;
    IsPlaying = false;
    // The clock stops at the miss, and missedFor counts the fall from there.
    mPassedTime.running = false;
    missedFor = 0;
    // The fade lasts as long as Fall waits, so the music is silent when ResetPlay stops it.
    Tween::To(*this, music.volume, 0, fallSeconds);
    Run(Fall());
}

Routine GameScene::Fall() {
    co_await Seconds(fallSeconds);
    ResetPlay();
}

Routine GameScene::Finish() {
    co_await Seconds(finishSeconds);
    ResetPlay();
}

void GameScene::OnPause(bool away) {
    // Without this condition, coming back to the app would start the clock before the first touch
    // or during a fall.
    if (IsPlaying) mPassedTime.running = !away;
}
