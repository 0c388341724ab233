#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

/// The lights along the road: one shape for each world, on both sides, at equal distances. They stand on the water.
struct RoadLamp {
    static constexpr float aside = 10.6f, distance = 15.64f;

    MeshData mesh;
    Look look;
    Paint light;       ///< of its halo and of the streak on the water
    float lightHeight; ///< above its foot
    float haloRadius = 1.3f;
    float strength = 0.7f;
    float mirror = 0; ///< strength of its image in the water

    static RoadLamp For(int world);
};
