#include "level/GameScene.h"

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/store/Files.h"
#include "engine/time/Time.h"
#include "level/Simulation.h"

REGISTER(GameScene)

namespace {

constexpr int world = 2024;
constexpr float cameraFollows = 2; ///< share of the distance that it makes up in a second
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
    chart = ReadChart(Files::Read(file("charts", "txt")).value_or(""));
    for (const std::string& complaint : chart.complaints) Log::Warning("chart of {}: {}", name, complaint);

    colours = &object().GetOrAdd<ColorController>();
    colours->Init(world);
    const auto looks = WorldLooks::Parse(Files::Read(Files::Assets("worlds/worlds.json")).value());
    view = looks.camera;

    scenery = &SceneObject::New("scenery", &object())->Add<SceneryView>();
    scenery->Build(looks.Of(world), colours);
    road = &SceneObject::New("road", &object())->Add<RunGameController>();
    road->Build(colours);
    ball = BallCtrl::Make(colours, "pearl")->Get<BallCtrl>();
    camera = &SceneObject::New("camera", &object())->Add<Camera>();
    camera->clears = false;
    camera->fieldOfView = view.fieldOfView;
    camera->near = view.near;
    camera->far = view.far;
    camera->object().SetEuler({view.tilt, 0, 0});
    ResetPlay();
}

void GameScene::ResetPlay() {
    IsPlaying = false;
    mPassedTime.running = false;
    mPassedTime.seconds = 0;
    music.Stop();
    missedFor = -1;
    cameraX = 0;
    road->Clear();
    run.Start(chart.notes, {}, 1);
    Show();
}

void GameScene::PlayGame() {
    if (IsPlaying || !song->done) return;
    IsPlaying = true;
    music.clip = song->clip;
    music.volume = 1;
    mPassedTime.running = true;
    music.Follow(mPassedTime);
}

void GameScene::OnFrame() {
    if (!IsPlaying && missedFor < 0 && run.state == LevelRun::State::Playing)
        for (const Finger& finger : Input::Fingers())
            if (finger.phase == Finger::Began && !finger.overUi) PlayGame();
    if (IsPlaying) {
        Steer();
        while (auto landing = run.Land(float(mPassedTime.seconds))) {
            road->Land(*landing);
            OnLanding(*landing);
            if (landing->result == BlockHitResult::Dead) return Miss();
        }
        if (run.state == LevelRun::State::Finished) {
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
    const auto clock = float(mPassedTime.seconds);
    const BallPose pose = missedFor >= 0 ? run.hop.Fall(missedFor, run.x) : run.Ball(clock);
    ball->Show(pose, clock);
    road->Show(run, clock);
    cameraX += (pose.position.x - cameraX) * std::clamp(cameraFollows * Time::delta, 0.0f, 1.0f);
    vec3 eye(cameraX * view.sideways, view.above, Road::PlayBoltTime * clock - view.behind);
    camera->object().position = eye;
    scenery->Follow(eye);
}

void GameScene::Miss() {
    ++misses;
    IsPlaying = false;
    mPassedTime.running = false;
    missedFor = 0;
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
    if (IsPlaying) mPassedTime.running = !away;
}
