#pragma once
#include "engine/render/Camera.h"
#include "side/LanternCompanion.h"
#include "side/LanternFigure.h"
#include "side/LanternRun.h"
#include "world/CameraNod.h"
#include "world/HitEffectManager.h"
#include "world/Stage.h"

/// All that is seen of the lantern range: a pier in the river of paper lanterns, the string, the lanterns that come
/// down to it, and the figure with its beam. Everything stands where the run and its clock say. The evening is dark at
/// first: its sky fills with what the player has lit.
class LanternWorld final : public Renderer {
public:
    static constexpr float stringHeight = 4; ///< lanterns are lit when they touch it

    /// Once.
    void Build();

    void ShowAnswer(const LanternRun& run, const LanternRun::Answer& answer);
    /// In every frame. The beam is as wide as the run's ball and its light make it.
    void Show(const LanternRun& run, const Beam& beam, float clock);

    /// Its colours are those of a festive time.
    bool IsFestive() const { return festive > 0; }

    void Append(DrawList& list, const View& view) override;

    Ref<LanternFigure> figure;
    Ref<LanternCompanion> companion;
    Ref<Stage> stage;

private:
    void OnLateFrame() override;

    struct Drawn {
        std::unique_ptr<const Mesh> mesh;
        std::shared_ptr<Material> surface;
    };
    void ShowFigure(const LanternRun& run);
    void ShowFestival(float left);
    void DrawLantern(const Lantern& lantern, DrawList& list) const;
    void DrawAloft(const Lantern& lantern, DrawList& list) const;
    void DrawChain(const Lantern& lantern, const Drawn& drawn, DrawList& list) const;
    void DrawString(DrawList& list) const;
    void DrawBeam(DrawList& list) const;
    void DrawFloor(DrawList& list) const;

    std::unique_ptr<RoadItems> items;
    Ref<HitEffectManager> effects;
    Ref<Camera> camera;
    Drawn dim, lit, tile;
    vec2 clearAir{0}; ///< the fog of this world

    const LanternRun* run = nullptr; ///< as it was shown last
    vec3 light{1};
    float clock = 0;
    float struck = -1000; ///< when the last lantern was lit, and where
    vec3 struckAt{0};
    bool isPrecise = false; ///< in its very middle
    float hurt = -1000;     ///< when a life was lost
    bool holdsLeft = false, holdsRight = false;
    float lean = 0; ///< the camera goes along with a long lantern
    CameraNod nod;

    float festive = 0;      ///< what is left of the festive time
    float shines = 0;       ///< how much of it can be seen
    bool wasFinale = false; ///< the colours from before
    float begun = -1000;    ///< when it came last, and where
    vec3 begunAt{0};
};
