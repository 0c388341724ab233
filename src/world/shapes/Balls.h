#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

#include <string_view>

/// A part of a ball. It can turn on its own, so its mesh is built around its joint.
struct BallPart {
    std::string_view name;
    MeshData mesh{};
    vec3 joint{0}; ///< measured from the centre of the ball
};

/// What a ball looks like. Plain balls have one part. Characters have several, the body first. They face -z, which is
/// towards the player in the shop.
struct BallShape {
    std::vector<BallPart> parts;
    vec3 halo = Colours::ballHalo;
    vec3 pose{0};           ///< degrees; the rotation that shows the ball best while it stands still
    float size = 1;         ///< scales the whole ball
    float ornamentSize = 1; ///< scales its ornaments, so that nothing on the rolling ball pokes through them
    bool isFlat = false;    ///< doesn't roll, because players would often see only its edge

    /// Returns the ball with this name, or the pearl if there is none. The names are in the column `Info` of
    /// assets/tables/weapons.txt.
    static BallShape Named(std::string_view name);
    /// Returns the look that all parts share.
    static Look Surface();
};

namespace Balls {

constexpr float radius = 0.9f;

std::vector<std::string_view> Names();

} // namespace Balls
