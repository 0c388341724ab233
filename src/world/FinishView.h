#pragma once
#include "engine/render/Renderer.h"
#include "world/ColourSchemes.h"

#include <optional>

/// The end of a road: an arch of light that one sees from far, and fireworks above the horizon once the ball is there.
class FinishView final : public Renderer {
public:
    std::optional<float> gate; ///< where it stands along the road; endless roads have none

    /// How long the lights of a rocket live, in seconds.
    void Build(const Ref<ColourSchemes>& colours, vec2 lifetimes);

    /// The ball has landed on the last block. After a full combo there is more of it.
    void Celebrate(bool isFullCombo);
    /// Some of the rockets, for a combo that has grown.
    void Salute(int count);
    void Clear();

    void Append(DrawList& list, const View& view) override;

private:
    struct Rocket {
        vec3 place; ///< from the camera's place on the road
        vec3 colour;
        float begun, seconds, size;
    };
    void DrawGate(DrawList& list) const;
    void DrawFountains(float time, float from, DrawList& list) const;
    void DrawRocket(const Rocket& rocket, vec3 eye, float time, bool isMirrored, DrawList& list) const;

    Ref<ColourSchemes> colours;
    std::array<Rocket, 18> rockets; ///< the first ones burst far away, the others right before the player
    double begun = -1000, saluted = -1000;
    int salute = 0;
    bool isFull = false;
};
