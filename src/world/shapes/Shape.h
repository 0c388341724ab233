#pragma once
#include "engine/render/MeshData.h"

#include <span>

/// A flat outline against the clock, x right and y up.
using Outline = std::vector<vec2>;

namespace Outlines {
Outline Rectangle(vec2 size);
Outline RoundedRectangle(vec2 size, float radius, int steps = 4);
Outline Circle(float radius, int sides);
/// Every second corner lies at the inner share of the radius.
Outline Star(float radius, float inner, int rays = 5);
} // namespace Outlines

/// Part of a turn, in degrees.
struct Arc {
    float from = 0, to = 360;
};

/// Simple bodies around the origin, white and without glow. Flat ones lie in the x-y plane and face z.
namespace Shape {
MeshData Box(vec3 size);
/// Each edge bends in the given number of steps.
MeshData RoundedBox(vec3 size, float edge, int steps = 2);
MeshData Drum(float top, float bottom, float height, int sides);
MeshData Cone(float radius, float height, int sides);
MeshData Sphere(float radius, int sides = 16, int rows = 12);
/// A piece of a sphere's skin: around from -x over z, down from the top.
MeshData SpherePart(float radius, Arc around, Arc down, int sides, int rows);
/// Upright, with half a sphere at both ends.
MeshData Capsule(float radius, float length, int sides, int rows);
/// Lies in the x-y plane; less than a whole turn stays open.
MeshData Ring(float radius, float thickness, int sides, int steps, float turn = 360);
/// Twelve flat pentagons.
MeshData Rock(float radius);
/// Eight flat triangles.
MeshData Gem(float radius);
/// Twenty flat triangles.
MeshData Crystal(float radius);
/// An icosahedron whose faces are divided and bent outwards.
MeshData Pebble(float radius, int steps);
MeshData Flat(const Outline& outline);
/// The area between two outlines with equally many corners.
MeshData Frame(const Outline& outer, const Outline& inner);
/// The outline, extended along z; a bevel grows out of all its sides.
MeshData Prism(const Outline& outline, float depth, float bevel = 0, int steps = 2);
/// Turns a profile (distance from the axis, height; upwards) around y.
MeshData Lathe(std::span<const vec2> profile, int sides);
/// A round tube along a smooth path; a closed one ends in itself.
MeshData Tube(std::span<const vec3> path, float radius, int sides, int steps, bool closed = false);
/// An open one that gets thicker or thinner, with both ends closed by a point.
MeshData Horn(std::span<const vec3> path, std::span<const float> radii, int sides, int steps);
/// A wall between two lines with equally many points, facing -z when they run to the right.
MeshData Ribbon(std::span<const vec3> upper, std::span<const vec3> lower);

/// The same surface with a hard edge between all its triangles.
MeshData Faceted(const MeshData& shape);
} // namespace Shape
