#pragma once
#include "engine/render/Renderer.h"
#include "level/LevelRun.h"
#include "world/ColourSchemes.h"

/// Draws a thin arch where a section of the song starts. When the ball passes it, a ring of light runs ahead to the
/// horizon. A long combo adds golden arches over the road, each joining two lamps.
class ArchView final : public Renderer {
public:
    void Build(const Ref<ColourSchemes>& levelColours) { colours = levelColours; }

    /// Puts an arch over each upcoming block that starts a section.
    void Show(const LevelRun& run);
    void SendRing(float z);
    /// Sends `count` golden rings to the horizon, one after the other.
    void SendGoldenRings(float z, int count);
    void Clear() { ringsSentAt = -1000; }

    void Append(DrawList& list, const View& view) override;

private:
    void DrawArch(vec3 foot, float radius, vec3 light, DrawList& list) const;

    Ref<ColourSchemes> colours;
    std::array<float, 4> archZ{};
    size_t archCount = 0;
    double ringsSentAt = -1000;
    float ringStartZ = 0;
    bool areRingsGolden = false;
    int ringCount = 1;
};
