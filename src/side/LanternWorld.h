#pragma once
#include "engine/render/Camera.h"
#include "side/LanternCompanion.h"
#include "side/LanternFigure.h"
#include "side/LanternView.h"
#include "world/CameraNod.h"
#include "world/HitEffectManager.h"

/// Shows the lantern range: a pier in the river of paper lanterns, the figure with its beam, and the effects. The
/// evening starts dark, and the lanterns that the player lights fill its sky.
class LanternWorld final : public Component {
public:
    void Build();

    /// Call this before every run. If the figure is on the ground, it gets up.
    void Begin(std::span<const ChartNote> notes);
    void ShowOutcome(const LanternRun& run, const LanternRun::Outcome& outcome);
    /// Call this once a frame.
    void Show(const LanternRun& run, const Beam& beam, float clock);

    Ref<LanternFigure> figure;
    Ref<LanternCompanion> companion;
    Ref<Stage> stage;

private:
    void OnLateFrame() override;
    void ShowMiss(const LanternRun& run, const Lantern& lantern, bool costsLife);
    void ShowMoment(const Lantern& lantern);
    void ShowFever(bool isFever);
    void ShowFigure(const LanternRun& run, float clock);
    void ShowCamera(const LanternRun& run);

    std::unique_ptr<RoadItems> items;
    Ref<LanternView> view;
    Ref<HitEffectManager> effects;
    Ref<Camera> camera;
    vec2 normalFog{0};

    float lifeLostAt = -1000; ///< `Stage::time` when the player last lost a life
    bool holdsLeft = false, holdsRight = false;
    vec2 lean{0}; ///< how far the camera has moved to the right and up, in units
    CameraNod nod;

    bool isInFever = false;
    bool wasFinale = false; ///< the song's finale had already started before the fever
};
