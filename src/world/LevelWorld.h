#pragma once
#include "engine/render/Camera.h"
#include "world/BallCtrl.h"
#include "world/CameraNod.h"
#include "world/EndlessSpeedBannerMover.h"
#include "world/FinishView.h"
#include "world/HitEffectManager.h"
#include "world/JointView.h"
#include "world/RoadView.h"
#include "world/SoftFollow.h"
#include "world/Stage.h"
#include "world/TuneView.h"
#include "world/WaveImageEffect.h"

/// All that is seen of a level. The level tells what happens; nothing here decides anything.
///
///     world.Build(2026);
///     world.stage->Hear(song, clip, notes);
///     world.Begin(notes);                     // before every run, but not before a revive
///     world.ShowLanding(run, landing, clock); // after every landing
///     world.Show(run, clock);                 // in every frame
class LevelWorld final : public Component {
public:
    /// Once.
    void Build(int world);
    /// Other blocks, and another ornament, at any time.
    void Dress(std::string_view blocks, std::string_view ornament);

    /// An empty road.
    void Begin(std::span<const ChartNote> notes);
    /// The run has laid another round behind this one.
    void NextRound();
    void ShowLanding(const LevelRun& run, const Landing& landing, float clock);
    /// The ball stands on the block that it has missed.
    void Revive(const LevelRun& run);
    /// The ball jumps off once more.
    void PutBack(const LevelRun& run);
    /// `fallen` counts the seconds since the ball missed its block.
    void Show(const LevelRun& run, float clock, std::optional<float> fallen = {});

    Ref<BallCtrl> ball;
    Ref<Stage> stage;

private:
    void ShowBall(const LevelRun& run, float clock, std::optional<float> fallen);
    void ShowCamera(const LevelRun& run, float z);
    void PlayHitEffect(const NotePoint& point, vec3 place, const Landing& landing);
    void AnswerCombo(const LevelRun& run);
    void ShowGlory(const LevelRun& run);
    void CollectPrize(const LevelRun& run, vec3 block);

    std::unique_ptr<RoadItems> items;
    Ref<RoadView> road;
    std::optional<BlockSet> roadOf;
    Ref<HitEffectManager> effects;
    Ref<EndlessSpeedBannerMover> banner;
    Ref<FinishView> finish;
    Ref<JointView> joints;
    Ref<TuneView> tune; ///< only some worlds show it
    Ref<WaveImageEffect> wave;
    Ref<Camera> camera;
    LevelCamera view;

    bool fell = false; ///< the ball has missed its block
    bool sunk = false; ///< and has gone through the road
    float cameraX = 0;
    SoftFollow cameraZ;
    CameraNod nod;
    float lean = 0;          ///< the camera comes lower while the ball rides a rail
    float wider = 0;         ///< degrees that the camera sees more while points count several times: it looks faster
    double eveningUntil = 0; ///< in game time
    int multiple = 1;        ///< so many times points counted after the last landing
};
