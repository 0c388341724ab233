#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

enum class GlowShape {
    Disc,     ///< soft all around
    FullDisc, ///< with a sharp rim
    Ring,
    Beam, ///< starts narrow and bright at its lower end
    Edge, ///< soft to both sides, even along its height
    Wall  ///< bright at its foot
};

constexpr float glowFog = 0.8f; ///< share of the fog that weakens glows: they shine further than things are seen

/// Light added to the picture. Half of its width and height are given as vectors.
struct Glow {
    vec3 place, right, up;
    Paint colour;
    float strength = 1;
    GlowShape shape = GlowShape::Disc;

    static Glow Upright(vec3 place, vec2 radius, const Paint& colour, float strength = 1,
                        GlowShape shape = GlowShape::Disc) {
        return {place, {radius.x, 0, 0}, {0, radius.y, 0}, colour, strength, shape};
    }
    /// On the water or on the road; radius across and along.
    static Glow Lying(vec3 place, vec2 radius, const Paint& colour, float strength = 1,
                      GlowShape shape = GlowShape::Disc) {
        return {place, {radius.x, 0, 0}, {0, 0, radius.y}, colour, strength, shape};
    }
};

/// Adds a glow to a batch. One formula lights all shapes: colour × (1 - length(uv))², never below 0. Drawn from both
/// sides.
void AddGlow(MeshData& batch, const Glow& glow, vec3 colour, const mat4& place = mat4(1));
