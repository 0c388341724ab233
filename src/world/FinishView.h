#pragma once
#include "engine/render/Renderer.h"
#include "world/ColourSchemes.h"

#include <optional>

/// Draws the end of a road: an arch of light, and fireworks once the ball gets there.
class FinishView final : public Renderer {
public:
    std::optional<float> gate; ///< z of the arch; endless roads have none

    /// `lifetimes` are the shortest and longest time that a rocket burns, in seconds.
    void Build(const Ref<ColourSchemes>& colours, vec2 lifetimes);

    /// Starts the fireworks. A full combo adds more rockets, and fountains along the road.
    void Celebrate(bool isFullCombo);
    /// Fires `count` distant rockets, for a growing combo.
    void Salute(int count);
    void Clear();

    void Append(DrawList& list, const View& view) override;

private:
    struct Rocket {
        vec3 place; ///< measured from below the camera
        vec3 colour;
        float begun, seconds, size;
    };
    void DrawGate(DrawList& list) const;
    void DrawFountains(float time, float from, DrawList& list) const;
    void DrawRocket(const Rocket& rocket, vec3 eye, float time, bool isMirrored, DrawList& list) const;

    Ref<ColourSchemes> colours;
    std::array<Rocket, 18> rockets; ///< distant ones first, then those right in front of the player
    double begun = -1000, saluted = -1000;
    int salute = 0;
    bool isFull = false;
};
