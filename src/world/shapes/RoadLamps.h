#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

/// The lamps of a world. They stand in the water on both sides of the road, evenly spaced.
struct RoadLamp {
    static constexpr float fromMiddle = 10.6f; ///< units from the middle of the road
    static constexpr float spacing = 15.64f;   ///< units between two lamps

    MeshData mesh;
    Look look;
    Paint light;       ///< colour of its halo and of its reflection in the water
    float lightHeight; ///< units above its foot
    float haloRadius = 1.3f;
    float strength = 0.7f; ///< brightness of its halo
    float reflection = 0;  ///< strength of its reflection in the water, 0 to 1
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
