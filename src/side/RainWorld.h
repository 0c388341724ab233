#pragma once
#include "engine/render/Camera.h"
#include "world/BeatPulse.h"
#include "world/SceneryView.h"
#include "world/WaveImageEffect.h"

/// Shows diamonds falling over the salt flats. A caught diamond flies to the counter, and the whole world lights up.
class RainWorld final : public Renderer {
public:
    static constexpr bool allowsEmptyRefs = true;

    float pace = 0; ///< speed of the falling diamonds; 1 is normal, 0 stops them

    void Build();
    /// Catches the diamond nearest to the finger, or a new one if none is near. `finger` and `counter` are in pixels.
    void Catch(vec2 finger, vec2 counter);
    /// Switches to the other colour scheme.
    void ChangeColours();

    void Append(DrawList& list, const View& view) override;

private:
    struct Drop {
        vec3 place{0};
        int earlierFalls = 0;
        float fallSeconds = 0; ///< seconds since it started to fall
        vec3 splashPlace{0};   ///< where it last hit the ground
    };
    struct Flight {
        double caughtAt = -1000; ///< when the diamond was caught, in `Time::game`
        vec3 from{0}, finger{0}; ///< where the diamond was caught, and the point under the finger
        vec2 counter{0};         ///< where the counter is, in pixels
    };
    void OnFrame() override;
    Drop At(size_t drop) const;
    void DrawDrop(size_t drop, DrawList& list, const View& view) const;
    void DrawFlight(const Flight& flight, DrawList& list, const View& view) const;

    Ref<ColourSchemes> colours;
    Ref<SceneryView> scenery;
    Ref<WaveImageEffect> wave;
    Ref<Camera> camera;
    std::unique_ptr<const Mesh> diamond;
    std::shared_ptr<Material> surface;
    BeatPulse pulse;
    SongLight::Moment light;
    float targetGlow = 0; ///< the brightness that `light` moves towards
    double fallTime = 0;  ///< seconds of falling, scaled by `pace`

    static constexpr size_t dropCount = 44;
    std::array<int, dropCount> lastCaughtFall; ///< for each drop, the fall in which it was last caught
    std::array<Flight, 24> flights;            ///< the newest replaces the oldest
    size_t nextFlight = 0;                     ///< index in `flights`
};
