#pragma once
#include "engine/render/Camera.h"
#include "world/ArchView.h"
#include "world/BallView.h"
#include "world/CameraNod.h"
#include "world/FinishView.h"
#include "world/HitEffectManager.h"
#include "world/RoadView.h"
#include "world/SoftFollow.h"
#include "world/SpeedBanner.h"
#include "world/Stage.h"
#include "world/TuneView.h"
#include "world/WaveImageEffect.h"

/// Shows a level: the road, the ball, the world around them and all effects. It only draws what the run reports.
///
///     world.Build(level.world);
///     world.ChangeLook(blocks, ornaments);
///     world.stage->SetSong(song, clip, notes);
///     world.Begin(notes);                     // before every run, but not before a revive
///     world.ShowLanding(run, landing, clock); // after every landing
///     world.Show(run, clock);                 // in every frame
class LevelWorld final : public Component {
public:
    void Build(int world);
    /// Changes the look of the blocks and the ball's ornaments. Call this before the first frame, and again whenever
    /// the player has chosen others.
    void ChangeLook(std::string_view blocks, std::string_view ornaments);

    /// Clears the road for a new run.
    void Begin(std::span<const ChartNote> notes);
    /// Call this when the run has started its next round.
    void NextRound();
    void ShowLanding(const LevelRun& run, const Landing& landing, float clock);
    /// Call this after a revive. If the missed block has a star, crown or cup, the ball collects it.
    void Revive(const LevelRun& run);
    /// Call this when the ball is back on the block it last took off from.
    void PutBack(const LevelRun& run);
    /// Call this every frame. `fallSeconds` counts from when the ball missed its block.
    void Show(const LevelRun& run, float clock, std::optional<float> fallSeconds = {});

    Ref<BallView> ball;
    Ref<Stage> stage;

private:
    void ShowBall(const LevelRun& run, float clock, std::optional<float> fallSeconds);
    void ShowCamera(const LevelRun& run, float z);
    void PlayHitEffect(const NotePoint& point, vec3 place, const Landing& landing);
    void ShowComboChange(const LevelRun& run);
    void ShowComboGold(const LevelRun& run);
    void CollectPrize(const LevelRun& run, vec3 block);

    std::unique_ptr<RoadItems> items;
    Ref<RoadView> road;
    std::optional<BlockSet> blockSet;
    Ref<HitEffectManager> effects;
    Ref<SpeedBanner> banner;
    Ref<FinishView> finish;
    Ref<ArchView> arches;
    Ref<TuneView> tune; ///< nullptr in worlds that don't show it, and with few effects
    Ref<WaveImageEffect> wave;
    Ref<Camera> camera;
    LevelCamera view;

    bool hasMissed = false;
    bool isBallBelowRoad = false;
    float cameraX = 0;
    SoftFollow cameraZ;
    CameraNod nod;
    float rideDip = 0;          ///< how many units the camera has sunk because the ball rides a rail or a carrier
    float extraFieldOfView = 0; ///< degrees that a combo adds, which makes the ball look faster
    double eveningEnd = 0;      ///< when the golden sky ends, in `Time::game`
    int multiplier = 1;         ///< combo multiplier after the last landing
};
