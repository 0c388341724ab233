#pragma once
#include "world/shapes/Balls.h"
#include "world/shapes/MeshBuilder.h"

/// A direction from the centre of the ball, in degrees: `around` from the face to the right, `up` from the equator.
struct Bearing {
    float around = 0, up = 0;

    vec3 Direction() const;
    /// Returns the rotation that points an upright shape in this direction.
    mat4 Turn() const;
};

/// The height, shape and glow of a round patch on the ball.
struct Patch {
    float height = 1.008f; ///< distance from the centre, in radii; higher patches cover lower ones
    float width = 1;       ///< below 1, the patch is narrower than it is high
    float glow = 0;
    vec3 stretch{1}; ///< has to match how the ball is stretched
};

/// Builds balls from patches, bands and shapes that stick out.
struct BallBuilder : MeshBuilder {
    static constexpr float radius = Balls::radius;

    /// Returns a colour that is lighter at the top and darker at the bottom.
    static Tint Shaded(vec3 colour, float contrast = 0.16f);

    /// Adds a smooth sphere. `size` is its radius.
    BallBuilder& AddSphere(float size, vec3 colour, const mat4& place = mat4(1));

    /// Adds a round patch. `degrees` is its radius.
    BallBuilder& AddPatch(Bearing at, float degrees, vec3 colour, const Patch& patch = {});
    /// Adds a band around the ball. `down` is where it starts and ends, in degrees from the top.
    BallBuilder& AddBand(Arc down, vec3 colour, float size = 1.013f * radius);
    /// Adds a stripe from top to bottom, like a slice of melon.
    BallBuilder& AddStripe(Arc around, vec3 colour, Arc down = {0, 180});
    /// Adds a shape that points away from the ball. `distance` is measured from the ball's centre to the shape's.
    BallBuilder& Attach(Bearing at, float distance, const MeshData& shape, const Tint& tint, vec3 size = vec3(1),
                        vec3 turn = vec3(0));
    /// Adds two dark eyes with a spark of light in each.
    BallBuilder& AddEyes(Bearing at, float size);

    /// Returns the finished part, built around its joint.
    BallPart Part(std::string_view name, vec3 joint = vec3(0)) const;
};
