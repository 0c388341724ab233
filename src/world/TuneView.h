#pragma once
#include "engine/render/Renderer.h"
#include "level/LevelRun.h"
#include "world/ColourSchemes.h"

/// Draws a ribbon of light on each side of the road. The ribbons rise where blocks are further right, because high
/// notes are usually there. They appear with the second section of a song.
class TuneView final : public Renderer {
public:
    void Build(const Ref<ColourSchemes>& levelColours) { colours = levelColours; }

    void Show(const LevelRun& run, float ballZ);
    void Clear() { startedAt = never; }

    void Append(DrawList& list, const View& view) override;

private:
    static constexpr double never = 1e30;

    struct Knot {
        float z, height;
    };
    Ref<ColourSchemes> colours;
    std::array<Knot, Road::lookAhead + 5> knots{};
    size_t knotCount = 0;
    float ballZ = 0;
    double startedAt = never;
};
