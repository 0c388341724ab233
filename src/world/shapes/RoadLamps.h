#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

/// The lamps along both sides of the road, evenly spaced. Each world has its own. They stand in the water.
struct RoadLamp {
    static constexpr float fromMiddle = 10.6f, spacing = 15.64f;

    MeshData mesh;
    Look look;
    Paint light;       ///< colour of its halo and of its reflection in the water
    float lightHeight; ///< units above its foot
    float haloRadius = 1.3f;
    float strength = 0.7f;
    float reflection = 0; ///< strength of its reflection in the water, 0 to 1
};

namespace RoadLamps {

RoadLamp Buoy();
RoadLamp PaperLight();
RoadLamp StackedStones();
RoadLamp Bollard();
RoadLamp FloatingGem();
RoadLamp StreetLamp();
RoadLamp IceSpikes();

} // namespace RoadLamps
