#pragma once
#include "world/shapes/Look.h"

/// The shapes of a glow. All but `Curtain` are drawn by the function of `Glows` with the same name.
enum class GlowShape {
    Disc,
    Plate,
    Ring,
    Beam,
    Curtain ///< brightest just above its foot, with hard sides that join the next curtain
};

/// A light in the scenery, added to the colours behind it. `right` and `up` point from its centre to its edges.
struct Glow {
    vec3 place, right, up;
    Paint colour;
    float strength = 1;
    GlowShape shape = GlowShape::Disc;
    float fog = 0.8f; ///< how much the fog dims it, 0 to 1; below 1, it can be seen from further away than objects
    vec2 ends{1};     ///< brightness of a curtain's left and right side, 0 to 1

    static Glow Upright(vec3 place, vec2 radius, const Paint& colour, float strength = 1) {
        return {place, {radius.x, 0, 0}, {0, radius.y, 0}, colour, strength};
    }
    /// A glow on the water or on the ground. `radius` is half its width and half its length.
    static Glow Lying(vec3 place, vec2 radius, const Paint& colour, float strength = 1) {
        return {place, {radius.x, 0, 0}, {0, 0, radius.y}, colour, strength};
    }
    /// A glow in the sky, like the sun, the moon or a star. No fog dims it, and it tilts towards the camera to look
    /// round.
    static Glow InSky(vec3 place, vec2 radius, const Paint& colour, float strength, GlowShape shape = GlowShape::Disc) {
        return {place, {radius.x, 0, 0}, vec3(0, 0.959f, 0.284f) * radius.y, colour, strength, shape, 0};
    }
};
