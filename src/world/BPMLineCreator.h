#pragma once
#include "engine/render/Renderer.h"
#include "world/BeatPulse.h"
#include "world/ColorController.h"

/// Lines across the road, one for each beat of the song; every eighth begins a bar and carries a ring.
class BPMLineCreator final : public Renderer {
public:
    void Build(const Ref<ColorController>& colours, float BPM, float FirstBPM);

    /// How many lines lie before this time of the level.
    int CountAt(float clock) const { return int(std::floor((clock - first) / interval)) + 1; }

    /// `startZ` is where the clock is 0; no line lies behind the end.
    void Show(const BeatPulse& pulse, float clock, float startZ, float end);

    void Append(DrawList& list, const View& view) override;

private:
    float interval = 0.5f, first = 0;
    int from = 0, to = 0;
    float startZ = 0;
    float flash = 0;
    vec2 swelling{0};
    Ref<ColorController> colours;
    std::unique_ptr<const Mesh> beat, bar;
    std::shared_ptr<Material> surface;
};
