#pragma once
#include "world/shapes/Balls.h"
#include "world/shapes/MeshBuilder.h"

/// A place on the ball in degrees: around from the face to the right, and up.
struct Bearing {
    float around = 0, up = 0;

    vec3 Direction() const;
    /// Turns what stands upright so that it points there.
    mat4 Turn() const;
};

/// How a round patch lies on the skin.
struct Patch {
    float height = 1.008f; ///< distance from the middle, in radii: what lies higher covers the rest
    float width = 1;       ///< below 1 it is narrower than high
    float glow = 0;
    vec3 stretch{1}; ///< like the ball below it
};

/// Builds what balls are made of: patches, bands and things that stick out.
struct Toy : MeshBuilder {
    static constexpr float radius = Balls::radius;

    /// Lighter above, darker below.
    static Tint Shaded(vec3 colour, float contrast = 0.16f);

    Toy& Ball(float size, vec3 colour, const mat4& place = mat4(1));

    /// A round patch with its radius in degrees.
    Toy& Spot(Bearing at, float degrees, vec3 colour, const Patch& patch = {});
    /// Goes around the ball, between two angles counted from its top.
    Toy& Band(Arc down, vec3 colour, float size = 1.013f * radius);
    /// Runs from top to bottom, like a slice of fruit.
    Toy& Slice(Arc around, vec3 colour, Arc down = {0, 180});
    /// A shape that points away from the ball.
    Toy& Stick(Bearing at, float distance, const MeshData& shape, const Tint& tint, vec3 size = vec3(1),
               vec3 turn = vec3(0));
    /// Two dark eyes, each with a spark of light.
    Toy& Eyes(Bearing at, float size);

    /// Moves the finished part to its joint.
    BallPart Part(std::string_view name, vec3 joint = vec3(0)) const;
};
