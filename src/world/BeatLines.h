#pragma once
#include "engine/render/Renderer.h"
#include "world/BeatPulse.h"
#include "world/ColourSchemes.h"

#include <algorithm>
#include <vector>

/// Draws a line across the road for each beat of the song. All lines flash with the music. Every eighth one starts a
/// bar and also gets a ring of light.
class BeatLines final : public Renderer {
public:
    /// Places a line at each of `ownTimes`, in seconds. Without `ownTimes`, the lines follow the tempo, and the first
    /// one is at `FirstBPM` seconds.
    void Build(const Ref<ColourSchemes>& colours, float BPM, float FirstBPM, std::vector<float> ownTimes = {});

    /// Returns how many lines the ball has passed by this time on the level clock.
    int CountBefore(float clock) const { return int(std::ranges::upper_bound(times, clock) - times.begin()); }

    /// `startZ` is the z of a line due at 0 seconds. Lines after `end`, in seconds, are left out.
    void Show(const BeatPulse& pulse, float clock, float startZ, float end);

    void Append(DrawList& list, const View& view) override;

private:
    std::vector<float> times;         ///< when each line is due, in seconds
    int firstShown = 0, endShown = 0; ///< the range of `times` whose lines are shown
    float startZ = 0;
    float flash = 0; ///< brightness of the flash that comes with each pulse, 0 to 1
    float ringSize = 1;
    Ref<ColourSchemes> colours;
    std::unique_ptr<const Mesh> beat, bar;
    std::shared_ptr<Material> surface;
};
