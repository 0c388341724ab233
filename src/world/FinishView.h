#pragma once
#include "engine/render/Renderer.h"
#include "world/ColourSchemes.h"

#include <optional>

/// Draws the arch of light at the end of a road, and the fireworks for the finish and for long combos.
class FinishView final : public Renderer {
public:
    std::optional<float> archZ; ///< z of the arch; endless roads have none

    /// `lifetimes` are the minimum and maximum burn time of a rocket, in seconds.
    void Build(const Ref<ColourSchemes>& colours, vec2 lifetimes);

    /// Starts the fireworks. A full combo adds more rockets, and fountains along the road.
    void Celebrate(bool isFullCombo);
    /// Fires `count` distant rockets, eight at most. Used when the combo multiplier rises.
    void FireRockets(int count);
    void Clear();

    void Append(DrawList& list, const View& view) override;

private:
    struct Rocket {
        vec3 place; ///< x and z are relative to the camera
        vec3 colour;
        float delaySeconds, burnSeconds, size;
    };
    void DrawArch(DrawList& list) const;
    void DrawFountains(float time, float cameraZ, DrawList& list) const;
    void DrawRocket(const Rocket& rocket, vec3 eye, float time, bool isMirrored, DrawList& list) const;

    Ref<ColourSchemes> colours;
    std::array<Rocket, 18> rockets;            ///< distant ones first, then near ones
    double startedAt = -1000, firedAt = -1000; ///< when the last fireworks and the last rockets for a combo started
    int firedCount = 0;
    bool hasFullCombo = false;
};
