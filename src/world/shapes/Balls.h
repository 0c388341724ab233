#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

#include <string_view>

/// A part of a ball that can be moved for itself; its mesh lies around its joint.
struct BallPart {
    std::string_view name;
    MeshData mesh{};
    vec3 joint{0};       ///< from the middle of the ball
    bool hidden = false; ///< waits for its moment, like closed eyes
};

/// How a ball looks. Plain ones have one part; characters look towards -z, at who buys them, and have a body first.
struct BallShape {
    std::vector<BallPart> parts;
    vec3 halo = Colours::ballHalo;
    vec3 pose{0}; ///< the turn in which it shows best while it stands still
    float size = 1;
    float girth = 1;     ///< so much larger is what it wears: it has to clear everything that turns with the ball
    bool isFlat = false; ///< shows its face instead of rolling: its edge is only a line

    /// By the name of its model in the table of weapons; any other name gives the pearl.
    static BallShape Named(std::string_view name);
    /// How all parts are lit.
    static Look Surface();
};

namespace Balls {

constexpr float radius = 0.9f;

std::vector<std::string_view> Names();

} // namespace Balls
