#pragma once
#include "side/LanternRun.h"
#include "world/RoadItems.h"
#include "world/Stage.h"

/// Draws the lantern range: the floor, the string, the lanterns and the beam. The run and its clock decide where
/// everything is.
class LanternView final : public Renderer {
public:
    static constexpr float stringHeight = 4; ///< lanterns can be lit once they have come down to this height
    /// Returns where the middle of a lantern is when it touches the string.
    static vec3 PlaceOf(const Lantern& lantern);
    static std::optional<Item> ItemOn(const Lantern& lantern);

    const LanternRun* run = nullptr;
    float clock = 0;
    vec3 light{1};          ///< colour of the beam
    float lampHeight = 0;   ///< the beam starts at this height
    float fever = 0;        ///< how far the festive look has faded in, 0 to 1
    float unlitOpacity = 1; ///< opacity of lanterns that haven't been lit yet, 0 to 1

    void Build(const Ref<Stage>& stage, const RoadItems& items);

    /// Shows that a lantern was lit. Lanterns in the middle of the beam get a second ring.
    void ShowHit(vec3 place, bool isInMiddle);
    /// Sends golden rings across the screen from `place`.
    void StartFever(vec3 place);

    void Append(DrawList& list, const View& view) override;

private:
    struct Model {
        std::unique_ptr<const Mesh> mesh;
        std::shared_ptr<Material> surface;
    };
    struct Spark {
        float start = -1000; ///< when it started, in `Stage::time`
        vec3 place{0};
    };
    float Since(const Spark& spark) const { return float(stage->time) - spark.start; }
    void DrawLantern(const Lantern& lantern, DrawList& list) const;
    void DrawRisen(const Lantern& lantern, DrawList& list) const;
    void DrawChain(const Lantern& lantern, const Model& model, DrawList& list) const;
    void DrawString(DrawList& list) const;
    void DrawRings(DrawList& list) const;
    void DrawBeam(DrawList& list) const;
    void DrawFloor(DrawList& list) const;

    Ref<Stage> stage;
    const RoadItems* items = nullptr;
    Model dim, lit, tile;
    Spark lastHit, feverStart;
    bool isPrecise = false; ///< `lastHit` was in the middle of the beam
};
