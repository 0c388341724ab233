#pragma once
#include "engine/render/Camera.h"
#include "side/LanternCompanion.h"
#include "side/LanternFigure.h"
#include "side/LanternView.h"
#include "world/CameraNod.h"
#include "world/HitEffectManager.h"

/// The lantern range as one sees it: a pier in the river of paper lanterns, the figure with its beam, and what answers
/// when a lantern is lit or lost. The evening is dark at first: its sky fills with what the player has lit.
class LanternWorld final : public Component {
public:
    /// Once.
    void Build();

    /// Before every run. Who lost the last one gets up.
    void Begin(std::span<const ChartNote> notes);
    void ShowAnswer(const LanternRun& run, const LanternRun::Answer& answer);
    /// In every frame. The beam is as wide as the run's ball and its light make it.
    void Show(const LanternRun& run, const Beam& beam, float clock);

    Ref<LanternFigure> figure;
    Ref<LanternCompanion> companion;
    Ref<Stage> stage;

private:
    void OnLateFrame() override;
    void ShowMiss(const LanternRun& run, const Lantern& lantern, bool costsLife);
    void ShowMoment(const Lantern& lantern);
    void ShowFestival(bool isOn);
    void ShowFigure(const LanternRun& run, float clock);
    void ShowCamera(const LanternRun& run);

    std::unique_ptr<RoadItems> items;
    Ref<LanternView> view;
    Ref<HitEffectManager> effects;
    Ref<Camera> camera;
    vec2 clearAir{0}; ///< the fog of this world

    float hurt = -1000; ///< when a life was lost
    bool holdsLeft = false, holdsRight = false;
    vec2 lean{0}; ///< the camera goes along with a long lantern
    CameraNod nod;

    bool isFestive = false;
    bool wasFinale = false; ///< the colours from before
};
