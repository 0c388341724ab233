#pragma once
#include "engine/render/Renderer.h"
#include "level/LevelRun.h"
#include "world/ColourSchemes.h"

/// The joints of a song. A thin arch stands over the block with which a section begins; when the ball comes through, a
/// ring of light runs ahead to the horizon. A long combo builds golden arches of its own, from lamp to lamp.
class JointView final : public Renderer {
public:
    void Build(const Ref<ColourSchemes>& levelColours) { colours = levelColours; }

    /// The arches stand over what lies on the road.
    void Show(const LevelRun& run);
    void Pass(float z);
    /// Golden rings, one after another.
    void Celebrate(float z, int times);
    void Clear() { passed = -1000; }

    void Append(DrawList& list, const View& view) override;

private:
    void DrawArch(vec3 foot, float radius, vec3 light, DrawList& list) const;

    Ref<ColourSchemes> colours;
    std::array<float, 4> arches{};
    size_t count = 0;
    double passed = -1000;
    float from = 0; ///< where the ring began
    bool isGold = false;
    int rings = 1;
};
