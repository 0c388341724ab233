#pragma once
#include "engine/render/Renderer.h"
#include "world/BeatPulse.h"
#include "world/ColourSchemes.h"

#include <algorithm>
#include <vector>

/// Lines across the road, one for each beat of the song; every eighth begins a bar and carries a ring.
class BPMLineCreator final : public Renderer {
public:
    /// At an even tempo, or at times of their own.
    void Build(const Ref<ColourSchemes>& colours, float BPM, float FirstBPM, std::vector<float> ownTimes = {});

    /// How many lines lie before this time of the level.
    int CountAt(float clock) const { return int(std::ranges::upper_bound(times, clock) - times.begin()); }

    /// `startZ` is where the clock is 0; no line lies behind the end.
    void Show(const BeatPulse& pulse, float clock, float startZ, float end);

    void Append(DrawList& list, const View& view) override;

private:
    std::vector<float> times;
    int from = 0, to = 0;
    float startZ = 0;
    float flash = 0;
    float ring = 1; ///< its size
    Ref<ColourSchemes> colours;
    std::unique_ptr<const Mesh> beat, bar;
    std::shared_ptr<Material> surface;
};
