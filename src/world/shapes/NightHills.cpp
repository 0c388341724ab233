/*
 * Builds a night landscape: three layers of hills with dawn, windows and stars in the distance,
 * and poles, houses and trees close by. Near pieces are modelled once around their own origin and
 * repeated through spots, whereas each layer of hills is one mesh made of its ridges. The far
 * lights have no mesh at all, just glows. Houses and far windows share one paint, so that their
 * light matches.
 */
#include "engine/base/Random.h"
#include "world/shapes/SceneryParts.h"

using namespace SceneryParts;

namespace {

// Takes 0.4 of the accent colour and 0.6 of a fixed orange, so the windows stay warm but still
// follow the scheme.
const Paint windowLight = Mix(Role::Accent, Rgb(0xFFC27A), 0.6f);

Piece Hills(const Layer& layer, const std::vector<Ridge>& ridges) {
    MeshBuilder builder;
    for (const Ridge& ridge : ridges) AddRidge(builder, ridge, 48);
    return FarLayer("hills", builder, layer, 0.3f, 0.8f);
}

/// Builds the first light of dawn, far behind the hills on the right.
Piece Glimmer() {
    return {.name = "glimmer",
            .glows = {Afterglow(34, 170, 0.24f), Glow::InSky({46, 8, 498}, {74, 20}, Role::Accent, 0.22f)},
            .response = {.beat = 0.5f, .held = 0.4f}};
}

/// Builds a few lit windows in the distance.
Piece FarWindows() {
    Piece windows{.name = "far windows", .response = {.beat = 0.4f}};
    RandomSource random(9);
    // Every third window is on the right, which makes 5 there and 9 on the left. At z 206 they are
    // just in front of the nearest hills at 208.
    for (int i = 0; i < 14; ++i) {
        const float x = random.Between(46.0f, 110.0f), height = waterHeight + random.Between(2.0f, 6.0f);
        windows.glows.push_back(Glow::Upright({i % 3 ? -x : x, height, 206}, vec2(0.8f), windowLight, 0.8f));
    }
    return windows;
}

/// Builds a row of telegraph poles, with wires from each to the next.
Piece Poles() {
    // The spots below use the same distance as the wires, so that each wire ends at the next pole.
    constexpr float distance = 34, height = 11;
    MeshBuilder pole;
    pole.Add(Shape::Cylinder(0.14f, 0.22f, height, 6), At({0, height / 2, 0}), vec3(0.9f));
    pole.Add(Shape::Box({3.2f, 0.2f, 0.2f}), At({0, height - 0.9f, 0}), vec3(1));
    for (const float side : {-1.4f, 1.4f}) {
        std::vector<vec3> wire;
        for (int i = 0; i <= 8; ++i) {
            // A parabola that is 0 at both ends and 1.6 in the middle: at t = 0.5 it is 1.6 * 4 *
            // 0.25. The wire hangs from 10.3 down to 8.7, and starts just above the crossbar,
            // whose top is at 10.2.
            const float t = float(i) / 8, sag = 1.6f * 4 * t * (1 - t);
            wire.emplace_back(side, height - 0.7f - sag, distance * t);
        }
        pole.Add(Shape::Tube(wire, 0.035f, 3, 8), mat4(1), vec3(1.3f));
    }
    Piece piece{.name = "pole", .mesh = pole.mesh, .look = NearLook(Role::RoadEdge, 0.3f), .spots = {}};
    // Gives 8 poles, from z -18 to 220. The first is behind z 0, so that a wire already spans the
    // start.
    for (float z = -18; z < 250; z += distance) piece.spots.push_back({{-14, waterHeight, z}});
    return piece;
}

/// Builds houses on mounds, each with one lit window.
Piece Houses(const std::vector<Spot>& spots) {
    MeshBuilder house;
    // The mound is a flattened ball whose top is at y 1.4. The walls start at 0.9, so their foot
    // is hidden in it.
    house.Add(Shape::Icosphere(1, 3), At({0, -0.6f, 0}, vec3(0), {6.5f, 2, 5}), vec3(0.7f));
    house.Add(Shape::Box({4, 2.6f, 3.4f}), At({0, 2.2f, 0}), vec3(1.1f));
    house.Add(Shape::Prism({{-2.6f, 0}, {2.6f, 0}, {0, 2.2f}}, 4), At({0, 3.5f, 0}), vec3(0.75f));
    // The window sticks out 0.1 from the wall at z -1.7, on the side towards the player. The glow
    // below has the same x and y and must move with it.
    house.Add(Shape::Box({0.9f, 1, 0.1f}), At({0.8f, 2.4f, -1.75f}), {1, 1});
    // Cuts off the lower part of the mound, which would be under the water.
    house.FlattenBelow(0);
    return {.name = "house",
            .mesh = house.mesh,
            .look = NearLook(windowLight),
            .spots = WithOuterCopies(spots),
            .glows = {Glow::Upright({0.8f, 2.4f, -2.2f}, vec2(3.2f), windowLight, 0.5f)},
            .pulse = Pulse::House,
            .reflection = 0.25f};
}

/// Builds trees with round crowns, each on its own mound.
Piece Trees(const std::vector<Spot>& spots) {
    MeshBuilder tree;
    tree.Add(Shape::Icosphere(1, 3), At({0, -0.5f, 0}, vec3(0), {3.4f, 1.4f, 3}), vec3(0.65f));
    tree.Add(Shape::Cylinder(0.16f, 0.3f, 3, 6), At({0, 2, 0}), vec3(0.6f));
    // Gets places in the ball before it is scaled, where y runs from -1 to 1. Both crowns
    // therefore go from 0.5 at the bottom to 1.1 at the top, whatever their size.
    const auto shade = [](vec3 place, vec3) { return vec4(vec3(0.8f + 0.3f * place.y), 0); };
    tree.Add(Shape::Icosphere(1, 3), At({0, 4.8f, 0}, vec3(0), {2.5f, 2.7f, 2.4f}), shade);
    tree.Add(Shape::Icosphere(1, 3), At({1.5f, 3.9f, 0.4f}, vec3(0), {1.5f, 1.5f, 1.4f}), shade);
    tree.FlattenBelow(0);
    return {.name = "tree",
            .mesh = tree.mesh,
            .look = NearLook(Role::Accent, 0.45f),
            .spots = WithOuterCopies(spots),
            .pulse = Pulse::Stone,
            .reflection = 0.2f};
}

// The turn depends on x, so that trees of the same mesh show different sides: 198 degrees at x 18,
// 220 at x 20.
Spot On(float x, float z, float size = 1) { return {{x, waterHeight, z}, {0, 11 * x, 0}, vec3(size)}; }
// Turns the front of a house, which looks towards -z, inwards to the middle: 24 degrees on the
// right, -24 on the left.
Spot Facing(float x, float z) { return {{x, waterHeight, z}, {0, x > 0 ? 24.0f : -24.0f, 0}, vec3(1)}; }

} // namespace

// The nearer two layers each consist of a left and a right ridge with a gap between them, through
// which the farthest one can be seen.
Scenery NightHills() {
    return {
        .far = {Hills({418, 0.5f, 18}, {{-230, 230, {9, 15, 19, 17, 12, 10, 13, 16, 12, 8, 11, 19, 24, 22, 17}}}),
                Hills({308, 0.3f, 14}, {{-20, -210, {0, 3, 8, 12, 13, 11, 13, 18, 21, 20}},
                                        {26, 210, {0, 4, 7, 8, 12, 17, 19, 16, 14, 19}}}),
                Hills({208, 0.12f, 10},
                      {{-34, -160, {0, 3, 6, 7, 6, 8, 11, 12}}, {40, 160, {0, 2, 5, 8, 9, 8, 7, 10}}}),
                Glimmer(), FarWindows(), Stars(260, 8, 0.62f, 160), ShootingStars()},
        .near = {Poles(), Houses({Facing(22, 40), Facing(-22, 110), Facing(21, 176), Facing(-22, 232)}),
                 Trees({On(18, 6, 1.1f), On(-22, 22, 1.2f), On(20, 66, 1.2f), On(-21, 64, 1), On(-36, 86, 1.4f),
                        On(17, 96, 0.9f), On(21, 128, 1.4f), On(-22, 148, 1.1f), On(18, 208, 1.2f), On(-36, 190, 1.5f),
                        On(19, 240, 1)}),
                 Fireflies()},
    };
}
