#pragma once
#include "engine/render/MeshData.h"

#include <span>

/// The corners of a flat shape, anticlockwise. x points right, y up.
using Outline = std::vector<vec2>;

namespace Outlines {
Outline Rectangle(vec2 size);
Outline RoundedRectangle(vec2 size, float radius, int steps = 4);
Outline Circle(float radius, int sides);
/// `inner` is the radius of the inner corners, as a fraction of `radius`.
Outline Star(float radius, float inner, int rays = 5);
} // namespace Outlines

/// Part of a full turn, in degrees.
struct Arc {
    float from = 0, to = 360;
};

/// Basic shapes, white and without a glow. Those that don't follow an outline, a profile or a path are centred on the
/// origin. Flat ones face z.
namespace Shape {
MeshData Box(vec3 size);
/// `edge` is the radius of the rounded edges, and `steps` sets how finely they are rounded.
MeshData RoundedBox(vec3 size, float edge, int steps = 2);
MeshData Cylinder(float topRadius, float bottomRadius, float height, int sides);
MeshData Cone(float radius, float height, int sides);
MeshData Sphere(float radius, int sides = 16, int rows = 12);
/// Returns a part of a sphere. `around` is measured from -x towards z, and `down` from the top.
MeshData SpherePart(float radius, Arc around, Arc down, int sides, int rows);
/// An upright capsule. `length` doesn't include its round ends.
MeshData Capsule(float radius, float length, int sides, int rows);
/// A ring in the x-y plane. A `turn` below 360 degrees leaves it open.
MeshData Ring(float radius, float thickness, int sides, int steps, float turn = 360);
MeshData Dodecahedron(float radius);
MeshData Octahedron(float radius);
MeshData Icosahedron(float radius);
/// A sphere made of triangles of similar size: an icosahedron whose edges are each divided into `steps` parts.
MeshData Icosphere(float radius, int steps);
MeshData Flat(const Outline& outline);
/// Returns a flat frame between two outlines with the same number of corners.
MeshData Frame(const Outline& outer, const Outline& inner);
/// Extrudes an outline along z. The bevel makes the shape larger on all sides.
MeshData Prism(const Outline& outline, float depth, float bevel = 0, int steps = 2);
/// Spins a profile around the y axis. Its points run from bottom to top, and their x is the distance from the axis.
MeshData Lathe(std::span<const vec2> profile, int sides);
/// Returns a tube of constant thickness along a smooth path.
MeshData Tube(std::span<const vec3> path, float radius, int sides, int steps, bool isClosed = false);
/// Returns a tube that gets thicker and thinner, with pointed ends.
MeshData TaperedTube(std::span<const vec3> path, std::span<const float> radii, int sides, int steps);
/// Returns a wall between two lines with the same number of points. It faces -z if they run to the right.
MeshData Ribbon(std::span<const vec3> upper, std::span<const vec3> lower);

/// Returns the same surface with hard edges between its triangles.
MeshData Faceted(const MeshData& shape);
} // namespace Shape
