#pragma once
#include "world/shapes/Look.h"

/// Named like the functions of Glows that draw them.
enum class GlowShape {
    Disc,
    Plate,
    Ring,
    Beam,
    Curtain ///< brightest above its foot; its sides are hard, to join those of the next one
};

/// Light added to the picture. Half of its width and height are given as vectors.
struct Glow {
    vec3 place, right, up;
    Paint colour;
    float strength = 1;
    GlowShape shape = GlowShape::Disc;
    float fog = 0.8f; ///< share of the fog that it feels: lights shine further than things are seen
    vec2 ends{1};     ///< share of a curtain's strength at its left and right side

    static Glow Upright(vec3 place, vec2 radius, const Paint& colour, float strength = 1) {
        return {place, {radius.x, 0, 0}, {0, radius.y, 0}, colour, strength};
    }
    /// On the water or on the ground; radius across and along.
    static Glow Lying(vec3 place, vec2 radius, const Paint& colour, float strength = 1) {
        return {place, {radius.x, 0, 0}, {0, 0, radius.y}, colour, strength};
    }
    /// Sun, moon and stars: behind all fog, and leaning like the picture, so that they are round in it.
    static Glow InSky(vec3 place, vec2 radius, const Paint& colour, float strength, GlowShape shape = GlowShape::Disc) {
        return {place, {radius.x, 0, 0}, vec3(0, 0.959f, 0.284f) * radius.y, colour, strength, shape, 0};
    }
};
