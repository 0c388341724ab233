/*
 * Builds the meshes and light settings of the road lamps. Each builder stacks shapes from y = 0
 * upwards, with parts that light up by themselves, and ends with Lit, which finishes the mesh and
 * fills in the RoadLamp. Apart from the ice spikes, the light height passed to Lit equals the
 * centre of the glowing part, so move both together.
 */
#include "world/shapes/RoadLamps.h"

#include "world/shapes/MeshBuilder.h"

namespace {

// Call this after the last Add, since it flattens and takes the mesh as it is then. `white` makes
// just the lamp itself paler; the halo keeps the pure colour of `light`. The values returned must
// follow the field order of RoadLamp.
RoadLamp Lit(MeshBuilder& lamp, float lightHeight, Paint light, float white, float haloRadius, float strength,
             float reflection = 0) {
    lamp.FlattenBelow(0);
    const Look look{.base = Role::Decor, .glow = Mix(light, Colours::white, white), .rim = 0.4f};
    return {lamp.mesh, look, light, lightHeight, haloRadius, strength, reflection};
}

} // namespace

/// Builds a small buoy with a round light.
RoadLamp RoadLamps::Buoy() {
    MeshBuilder lamp;
    lamp.Add(Shape::Cylinder(0.34f, 0.62f, 0.8f, 10), At({0, 0.4f, 0}), vec3(1.3f, 1.2f, 1.3f));
    // The mast runs from 0.6 to 1.8, so it starts inside the body and ends inside the light.
    lamp.Add(Shape::Cylinder(0.07f, 0.1f, 1.2f, 6), At({0, 1.2f, 0}), vec3(1.1f, 1, 1.1f));
    lamp.Add(Shape::Sphere(0.24f, 10, 8), At({0, 1.95f, 0}), {1, 1});
    return Lit(lamp, 1.95f, Role::RoadEdge, 0.5f, 1.3f, 0.7f);
}

/// Builds a thin post with a paper lantern.
RoadLamp RoadLamps::PaperLight() {
    MeshBuilder lamp;
    lamp.Add(Shape::Cylinder(0.07f, 0.09f, 2.6f, 6), At({0, 1.3f, 0}), vec3(1.4f, 1.2f, 1.2f));
    lamp.Add(Shape::Sphere(0.4f, 12, 8), At({0, 2.7f, 0}, vec3(0), {1, 0.82f, 1}), {vec3(1, 0.9f, 0.8f), 1});
    lamp.Add(Shape::Cylinder(0.16f, 0.16f, 0.12f, 8), At({0, 3.05f, 0}), vec3(0.8f, 0.7f, 0.7f));
    return Lit(lamp, 2.7f, Role::Accent, 0.45f, 1.7f, 0.6f);
}

/// Builds two stacked stones with a light on top.
RoadLamp RoadLamps::StackedStones() {
    MeshBuilder lamp;
    // The stones are turned differently, so that their equal shapes don't show.
    lamp.Add(Shape::Dodecahedron(0.5f), At({0, 0.4f, 0}, {40, 70, 0}, {1.1f, 0.8f, 1}), vec3(1.2f, 1.2f, 1.25f));
    lamp.Add(Shape::Dodecahedron(0.34f), At({0, 0.85f, 0}, {70, 20, 0}, {1.1f, 0.8f, 1}), vec3(1.3f, 1.3f, 1.35f));
    lamp.Add(Shape::Sphere(0.2f, 10, 8), At({0, 1.2f, 0}), {1, 1});
    return Lit(lamp, 1.2f, Role::RoadEdge, 0.5f, 1.3f, 0.62f);
}

// Builds a rounded block with a short post and a glowing drum on top.
RoadLamp RoadLamps::Bollard() {
    MeshBuilder lamp;
    lamp.Add(Shape::RoundedBox({0.8f, 0.7f, 0.8f}, 0.12f, 1), At({0, 0.35f, 0}), vec3(1.3f, 1.2f, 1.2f));
    lamp.Add(Shape::Cylinder(0.09f, 0.09f, 0.8f, 6), At({0, 1, 0}), vec3(1.2f, 1.1f, 1.1f));
    lamp.Add(Shape::Cylinder(0.24f, 0.24f, 0.42f, 10), At({0, 1.55f, 0}), {1, 1});
    return Lit(lamp, 1.55f, Role::RoadEdge, 0.5f, 1.3f, 0.7f);
}

/// Builds a double pyramid that floats above its base.
RoadLamp RoadLamps::FloatingGem() {
    MeshBuilder lamp;
    // The gem reaches down to 1 - 0.42 * 1.5 = 0.37 and the base ends at 0.3, which leaves the
    // gap.
    lamp.Add(Shape::Octahedron(0.42f), At({0, 1, 0}, {0, 45, 0}, {0.8f, 1.5f, 0.8f}), {1, 0.95f});
    lamp.Add(Shape::Cylinder(0.3f, 0.5f, 0.3f, 6), At({0, 0.15f, 0}), vec3(1.4f, 1.4f, 1.5f));
    return Lit(lamp, 1, Role::RoadEdge, 0.5f, 1.3f, 0.7f, 0.3f);
}

/// Builds a street lamp with a hexagonal lantern.
RoadLamp RoadLamps::StreetLamp() {
    MeshBuilder lamp;
    lamp.Add(Shape::Cylinder(0.08f, 0.13f, 3, 7), At({0, 1.5f, 0}), vec3(0.9f, 0.8f, 0.9f));
    // The lantern has six sides like its roof, which starts at 3.4, where the lantern ends.
    lamp.Add(Shape::Cylinder(0.3f, 0.2f, 0.5f, 6), At({0, 3.15f, 0}), {1, 1});
    lamp.Add(Shape::Cone(0.42f, 0.3f, 6), At({0, 3.55f, 0}), vec3(0.8f, 0.7f, 0.8f));
    return Lit(lamp, 3.15f, Role::Accent, 0.25f, 1.7f, 0.6f);
}

/// Builds three spikes of ice, lit from inside.
RoadLamp RoadLamps::IceSpikes() {
    MeshBuilder lamp;
    lamp.Add(Shape::Cone(0.34f, 2, 5), At({0, 1, 0}, {0, 0, 3}), {1, 0.9f});
    // The side spikes lean away from the middle one and glow less.
    lamp.Add(Shape::Cone(0.26f, 1.3f, 5), At({0.32f, 0.6f, 0.1f}, {0, 30, -14}), {1, 0.7f});
    lamp.Add(Shape::Cone(0.22f, 1, 5), At({-0.3f, 0.45f, 0}, {0, 60, 16}), {1, 0.7f});
    return Lit(lamp, 1.2f, Role::RoadEdge, 0.5f, 1.6f, 0.7f);
}
