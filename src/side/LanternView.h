#pragma once
#include "side/LanternRun.h"
#include "world/RoadItems.h"
#include "world/Stage.h"

/// Draws the lantern range: the floor, the string, the lanterns that come down to it, those that have risen, and the
/// beam. Where everything is follows from the run and its clock.
class LanternView final : public Renderer {
public:
    static constexpr float stringHeight = 4; ///< lanterns are lit when they touch it
    /// Where a lantern touches it.
    static vec3 PlaceOf(const Lantern& lantern);
    static std::optional<Item> ItemOn(const Lantern& lantern);

    const LanternRun* run = nullptr;
    float clock = 0;
    vec3 light{1};    ///< of the beam
    float lamp = 0;   ///< its height: from there the beam rises
    float shines = 0; ///< how festive everything looks, from 0 to 1
    float toCome = 1; ///< how much is seen of the lanterns that are still dark

    void Build(const Ref<Stage>& stage, const RoadItems& items);

    /// A lantern was lit there; `isPrecise` in the very middle of the beam.
    void Strike(vec3 place, bool isPrecise);
    /// The festive time begins there.
    void Celebrate(vec3 place);

    void Append(DrawList& list, const View& view) override;

private:
    struct Drawn {
        std::unique_ptr<const Mesh> mesh;
        std::shared_ptr<Material> surface;
    };
    struct Spark {
        float begun = -1000; ///< on the stage's clock
        vec3 place{0};
    };
    float Since(const Spark& spark) const { return float(stage->time) - spark.begun; }
    void DrawLantern(const Lantern& lantern, DrawList& list) const;
    void DrawAloft(const Lantern& lantern, DrawList& list) const;
    void DrawChain(const Lantern& lantern, const Drawn& drawn, DrawList& list) const;
    void DrawString(DrawList& list) const;
    void DrawRings(DrawList& list) const;
    void DrawBeam(DrawList& list) const;
    void DrawFloor(DrawList& list) const;

    Ref<Stage> stage;
    const RoadItems* items = nullptr;
    Drawn dim, lit, tile;
    Spark struck, festival;
    bool isPrecise = false;
};
