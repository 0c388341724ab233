#pragma once
#include "engine/render/Camera.h"
#include "world/BeatPulse.h"
#include "world/SceneryView.h"
#include "world/WaveImageEffect.h"

/// Diamonds falling over the salt flats. Whoever catches one sees it break loose and fly to the counter, and all the
/// world lights up.
class RainWorld final : public Renderer {
public:
    static constexpr bool idles = true;

    float pace = 0; ///< how fast they fall: 0 stands still, 1 pours

    void Build();
    /// The one that is nearest to the finger; where there is none, one springs out of the air. Both places in pixels.
    void Catch(vec2 finger, vec2 counter);
    /// Another light falls on everything.
    void ChangeLight();

    void Append(DrawList& list, const View& view) override;

private:
    struct Drop {
        vec3 place{0};
        int fall = 0;    ///< how often it has fallen before
        float since = 0; ///< seconds since the last time
        vec3 foot{0};    ///< where it hit the ground then
    };
    struct Flight {
        double begun = -1000;
        vec3 from{0}, finger{0};
        vec2 counter{0}; ///< in pixels
    };
    void OnFrame() override;
    Drop At(size_t drop) const;
    void DrawDrop(size_t drop, DrawList& list, const View& view) const;
    void DrawFlight(const Flight& flight, DrawList& list, const View& view) const;

    Ref<ColourSchemes> colours;
    Ref<SceneryView> scenery;
    Ref<WaveImageEffect> wave;
    Ref<Camera> camera;
    std::unique_ptr<const Mesh> gem;
    std::shared_ptr<Material> surface;
    BeatPulse pulse;
    SongLight::Moment light;
    float glow = 0; ///< what `light` goes towards
    double fallen = 0;

    static constexpr size_t drops = 44;
    std::array<int, drops> caught;  ///< the fall in which each was caught last
    std::array<Flight, 24> flights; ///< the oldest makes room for the next
    size_t next = 0;
};
