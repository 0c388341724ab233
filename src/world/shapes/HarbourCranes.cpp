/*
 * Builds the scenery of a harbour at dusk and hands it over as lists of far and near pieces. The
 * builders follow one path: shapes go into a MeshBuilder in a piece's own units, and the finished
 * mesh becomes a Piece that is placed by its spots and may carry glows. Cranes and trolleys are
 * separate pieces that move differently, so both must get the same layer and the same list of
 * places to stay lined up. The container stacks come last, since they are appended to the near
 * list of a finished Scenery.
 */
#include "engine/base/Random.h"
#include "world/shapes/SceneryParts.h"

using namespace SceneryParts;

namespace {

// Factors for the colours of a Look, so values above 1 brighten. The `% 5` and the arrays of 5
// below depend on the number of entries.
const vec3 containerTints[] = {
    {1.7f, 0.95f, 0.85f}, {0.85f, 1.25f, 1.3f}, {1.25f, 1.1f, 1.5f}, {1.7f, 1.45f, 1.15f}, {0.9f, 1, 1.2f}};
constexpr float quayHeight = 1.1f;

// Lays a box along a line in the x-y plane: centred on its middle, as long as the line and turned
// around z by its angle. From {3, 27} to {-2, 42} the line is (-5, 15), so the box is 15.8 long
// and turned by 108.4 degrees. A `depth` of 0 gives a square cross-section.
void AddBeam(MeshBuilder& builder, vec2 from, vec2 to, float thickness, float z = 0, float depth = 0) {
    const vec2 line = to - from;
    builder.Add(Shape::Box({glm::length(line), thickness, depth > 0 ? depth : thickness}),
                At({(from + to) * 0.5f, z}, {0, 0, glm::degrees(std::atan2(line.y, line.x))}));
}

struct CranePlace {
    // With size -1.2 at x 66, the tip of the boom at 36 lands at 66 - 43.2 = 22.8. Height and
    // depth use the absolute size, so that the crane stays upright. MeshBuilder::Append corrects
    // the triangles of such a mirrored mesh.
    float x, depth, size; ///< a negative size turns the boom to the left
    mat4 Matrix() const { return At({x, 0, depth}, vec3(0), {size, std::abs(size), std::abs(size)}); }
};

/// Adds a crane: two portal frames, a boom over the water, and a mast with stays.
void AddCrane(MeshBuilder& builder, const CranePlace& place) {
    // From here on, places are in the crane's own units. The base must be reset at the end, or
    // later shapes would be placed relative to this crane.
    builder.base = place.Matrix();
    for (const float z : {-4.0f, 4.0f}) {
        AddBeam(builder, {-7, 0}, {-6, 26}, 1.3f, z);
        AddBeam(builder, {7, 0}, {6, 26}, 1.3f, z);
        AddBeam(builder, {-7, 9}, {7, 9}, 1.1f, z);
        AddBeam(builder, {-7, 9}, {6, 26}, 0.5f, z);
    }
    // The boom reaches 36 units from the crane's origin on one side and 16 on the other, so the
    // sign of the size decides where the long arm points.
    AddBeam(builder, {-16, 27}, {36, 27}, 1.7f, 0, 4);
    AddBeam(builder, {-5, 27}, {-2, 42}, 1);
    AddBeam(builder, {3, 27}, {-2, 42}, 0.8f);
    for (const vec2& end : {vec2(35, 28), vec2(19, 28), vec2(-15, 28)}) AddBeam(builder, {-2, 42}, end, 0.35f);
    builder.Add(Shape::Box({5, 3.4f, 4.6f}), At({-8, 29.4f, 0}));
    builder.base = mat4(1);
}

/// Builds cranes with blinking lamps. The `depth` of each is its distance behind the layer.
Piece Cranes(const Layer& layer, float reflection, const std::vector<CranePlace>& places) {
    struct Lamp {
        vec2 place;
        float radius;
    };
    // Places are in the crane's own units, at the tip of the boom, the top of the mast and so on.
    // They have to follow changes to the beams in AddCrane.
    constexpr Lamp lamps[] = {
        {{36, 27.6f}, 1.6f}, {{-2, 42.6f}, 1.6f}, {{17, 23.2f}, 2.2f}, {{-8, 29}, 1.5f}, {{6, 25}, 1.3f}};
    MeshBuilder builder;
    for (const CranePlace& place : places) AddCrane(builder, place);
    Piece cranes = FarLayer("cranes", builder, layer, reflection);
    cranes.motion = MotionKind::Blink;
    for (const CranePlace& place : places)
        for (const Lamp& lamp : lamps) {
            // The crane's matrix moves the lamp along with the beams, also when it is mirrored. At
            // z -5 it is in front of the nearer portal frame, whose front is at -4.65.
            const vec3 at = vec3(place.Matrix() * vec4(lamp.place, -5, 1));
            // A mirrored crane has a negative size, which must not reach the radius. A lamp of 1.6
            // on a crane of size -1.2 gets 1.92.
            const float radius = lamp.radius * std::abs(place.size);
            cranes.glows.push_back(Glow::Upright(at, vec2(1.9f * radius), Role::Accent, 0.75f));
            // The small white core lies 0.1 nearer to the player than its coloured halo.
            cranes.glows.push_back(Glow::Upright(at - vec3(0, 0, 0.1f), vec2(0.42f * radius), Colours::white, 0.9f));
        }
    return cranes;
}

/// Builds the trolleys that move along the booms, each with a container on two ropes.
Piece Trolleys(const Layer& layer, float reflection, const std::vector<CranePlace>& places) {
    // Unlike the cranes, which are merged into one mesh, the trolley is built once at x 0 and
    // repeated through its spots.
    MeshBuilder trolley;
    trolley.Add(Shape::Box(vec3(2.6f)), At({0, 24.8f, 0}));
    for (const float side : {-0.6f, 0.6f}) AddBeam(trolley, {side, 24}, {side, 13}, 0.18f);
    trolley.Add(Shape::Box({7, 2.6f, 2.6f}), At({0, 12, 0}));
    Piece piece = FarLayer("trolleys", trolley, layer, reflection);
    // Drops what FarLayer may have set, so that the trolley appears just at the places below.
    piece.spots.clear();
    // Here the size keeps its sign for the offset, so that the trolley is under the long arm: 66 +
    // 17 * -1.2 = 45.6, on a boom from 22.8 to 85.2. The scale itself must be positive.
    for (const CranePlace& place : places)
        piece.spots.push_back({{place.x + 17 * place.size, waterHeight, layer.distance + place.depth},
                               vec3(0),
                               vec3(std::abs(place.size))});
    piece.motion = MotionKind::Travel;
    return piece;
}

/// Builds plain house fronts on low hills, with a gap at the harbour mouth.
Piece Town() {
    // Both ridges use these heights and run outwards from x -30 and x 30, so the hills mirror each
    // other and leave 60 units open.
    const std::vector<float> ground{6.3f, 10.2f, 12.4f, 12, 13.9f, 12.8f, 11.9f, 13.4f, 16, 15.8f, 21.8f, 23.4f, 22.3f};
    MeshBuilder town;
    AddRidge(town, {-30, -210, ground});
    AddRidge(town, {30, 210, ground});
    // The seed is fixed and the numbers are drawn in a fixed order: place, height, width. Another
    // draw in between would change the houses after it.
    RandomSource random(26);
    for (int i = 0; i < 24; ++i) {
        const float x = random.Between(28.0f, 165.0f), height = random.Between(13.0f, 33.0f);
        // Odd houses go to the right and even ones to the left. A rectangle is centred on its
        // origin, so half its height puts its foot at y 0.
        town.Add(Shape::Flat(Outlines::Rectangle({random.Between(5.0f, 12.0f), height})),
                 At({i % 2 ? x : -x, height / 2, -1}, {0, 180, 0}));
    }
    return FarLayer("town", town, {418, 0.72f, 16}, 0.2f);
}

Piece Sky() { return {.name = "evening light", .glows = {Afterglow(18, 190, 0.2f)}, .response = {.beat = 0.6f}}; }

/// Builds a moored ship with a lit bridge.
Piece ContainerShip(const Spot& spot) {
    MeshBuilder ship;
    // The hull is an outline in x and y, 9 units deep. Its colour function sees places before the
    // hull is lowered by 0.4, so the reddish part ends at y 2 of the outline.
    ship.Add(Shape::Prism({{-26, 7}, {-25, 0}, {24, 0}, {30, 10}, {27, 7}}, 9, 0.2f, 1), At({0, -0.4f, 0}),
             [](vec3 place, vec3) { return place.y < 2 ? vec4(1.4f, 0.7f, 0.75f, 0) : vec4(1, 1, 1.05f, 0); });
    // The expression `i * 7 % 3` makes the rows 3, 4, 5, 3, 4, 5, 3, 4 high. The tint index grows
    // by 3 per bay, 2 per row and 1 per side, none a multiple of 5, so containers directly beside
    // or above each other differ in tint.
    for (int i = 0; i < 8; ++i)
        for (int row = 0; row < 3 + i * 7 % 3; ++row)
            for (int side = 0; side < 2; ++side)
                ship.Add(Shape::Box({4.2f, 2.2f, 3.8f}),
                         At({-12 + 4.5f * float(i), 8.1f + 2.3f * float(row), -2 + 4 * side}),
                         containerTints[(i * 3 + row * 2 + side) % 5]);
    ship.Add(Shape::Box({4, 12, 8}), At({-20, 13, 0}), vec3(1.9f, 1.8f, 1.8f));
    // The wall of the bridge ends at x -18. The windows are 0.1 in front of it and turned by 90
    // degrees to look along the deck.
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            ship.Add(Shape::Flat(Outlines::Rectangle({1, 0.8f})),
                     At({-17.9f, 10 + 2.4f * float(row), -3 + 2 * column}, {0, 90, 0}), {vec3(1, 0.95f, 0.85f), 0.95f});
    // Must follow the last shape, as it works on the whole mesh so far. It raises the lowered keel
    // back to the water.
    ship.FlattenBelow(0);
    return {.name = "container ship",
            .mesh = ship.mesh,
            .look = NearLook(Role::Accent, 0.4f, 0.75f),
            .spots = {spot},
            .pulse = Pulse::Ship,
            .reflection = 0.2f};
}

/// Builds both quays. One copy covers a quarter of the scenery. Its origin is at its far end.
Piece Quays() {
    constexpr float length = Scenery::period / 4;
    MeshBuilder quay;
    for (const float side : {-1.0f, 1.0f}) {
        // Each quay spans x 13.5 to 47.5 on its side, which leaves 27 units of water between them.
        quay.Add(Shape::Box({34, quayHeight, length}), At({side * 30.5f, quayHeight / 2, -length / 2}),
                 vec3(0.9f, 0.9f, 0.95f));
        quay.Add(Shape::Box({0.5f, 0.3f, length}), At({side * 13.8f, 1.2f, -length / 2}), vec3(1.7f, 1.5f, 1.3f));
        for (int i = 0; i < 8; ++i)
            quay.Add(Shape::Cylinder(0.32f, 0.4f, 0.7f, 8), At({side * 14.6f, 1.4f, -4 - 8.5f * float(i)}),
                     vec3(1.1f, 1.1f, 1.2f));
    }
    Piece piece{.name = "quay", .mesh = quay.mesh, .look = NearLook(Role::Accent, 0.2f), .spots = {}};
    // A copy reaches back from its spot by `length`, so the four cover z -18 to one period minus
    // 18 without gaps.
    for (int i = 1; i <= 4; ++i) piece.spots.push_back({{0, waterHeight, length * float(i) - 18}});
    return piece;
}

/// Builds a container with ribs on the side that faces the player.
MeshData Container(vec3 tint) {
    MeshBuilder box;
    box.Add(Shape::Box({6.2f, 2.7f, 2.6f}), At({0, 1.35f, 0}), tint);
    // Seven darker ribs, 0.03 in front of the side at z -1.3, so that they don't share a plane
    // with it.
    for (int i = -3; i <= 3; ++i)
        box.Add(Shape::Flat(Outlines::Rectangle({0.12f, 2.3f})), At({0.82f * float(i), 1.35f, -1.33f}, {0, 180, 0}),
                tint * 0.7f);
    return box.mesh;
}

// The sign of `x` also picks the side of the harbour, and an odd `firstTint` makes the second
// column one container lower.
struct Stack {
    float x, z;
    int height, firstTint; ///< number of containers on top of each other, and the tint of the lowest
};

/// Adds two columns of containers for each stack. The top containers are separate pieces, since only they pulse.
void AddContainers(std::vector<Piece>& pieces, const std::vector<Stack>& stacks) {
    // The tint is part of the mesh, so places are sorted by tint and each tint needs its own mesh.
    std::array<std::vector<Spot>, 5> lower, top;
    for (const Stack& stack : stacks)
        for (int column = 0; column < 2; ++column) {
            // The second column never vanishes: with height 1 and tint 3 it would get 1 - 1 = 0,
            // and is kept at 1.
            const int height = std::max(1, stack.height - column * (stack.firstTint % 2));
            for (int box = 0; box < height; ++box) {
                // The second column is 6.6 farther from the water, which leaves 0.4 between boxes
                // 6.2 wide. Every other box is shifted by 0.15, so that the stacks look uneven.
                const float offset = 6.6f * float(column) + 0.15f * float(box % 2);
                const auto tint = size_t((stack.firstTint + box * 2 + column * 3) % 5);
                (box == height - 1 ? top : lower)[tint].push_back(
                    {{stack.x + (stack.x < 0 ? -offset : offset), waterHeight + quayHeight + 0.05f + 2.75f * float(box),
                      stack.z}});
            }
        }
    // Makes two pieces per tint from the same mesh. A tint that no box uses still gives a piece,
    // with an empty list of spots.
    for (size_t tint = 0; tint < 5; ++tint) {
        const MeshData mesh = Container(containerTints[tint]);
        pieces.push_back(
            {.name = "container", .mesh = mesh, .look = NearLook(Role::Accent, 0.2f), .spots = lower[tint]});
        pieces.push_back({.name = "top container",
                          .mesh = mesh,
                          .look = NearLook(Role::Accent, 0.2f),
                          .spots = top[tint],
                          .pulse = Pulse::Ship});
    }
}

/// Builds lamp posts that reach out towards the water, each with a cone of light.
Piece LampPosts() {
    MeshBuilder post;
    post.Add(Shape::Cylinder(0.12f, 0.2f, 9, 7), At({0, 4.5f, 0}), vec3(1.2f, 1.2f, 1.3f));
    post.Add(Shape::Box({2.2f, 0.16f, 0.2f}), At({0.9f, 9, 0}), vec3(1.2f, 1.2f, 1.3f));
    post.Add(Shape::Box({1, 0.18f, 0.45f}), At({1.9f, 8.9f, 0}), {1, 1});
    Piece piece{.name = "lamp post",
                .mesh = post.mesh,
                .look = NearLook(Mix(Role::Accent, Colours::white, 0.5f)),
                .spots = {},
                .glows = {Glow::Upright({1.9f, 8.8f, 0}, vec2(2.8f), Role::Accent, 0.75f),
                          {{1.9f, 4.4f, 0}, {2.6f, 0, 0}, {0, -4.4f, 0}, Role::Accent, 0.2f, GlowShape::Beam},
                          Glow::Lying({1.9f, 0.1f, -1}, {2, 5}, Role::Accent, 0.35f)},
                .response = {.beat = 0.4f}};
    // Posts alternate between the quays. The arm points to +x, so those on the right are turned by
    // 180 degrees to reach over the water. The lamp then hangs at 15.8 - 1.9 = 13.9, above the
    // edge of the quay.
    for (int i = 0; i < 18; ++i) {
        const float side = i % 2 ? 1 : -1;
        piece.spots.push_back({{side * 15.8f, waterHeight + quayHeight, -11 + Scenery::period / 18 * float(i)},
                               {0, side > 0 ? 180.0f : 0.0f, 0}});
    }
    return piece;
}

} // namespace

Scenery HarbourCranes() {
    const Layer farLayer{340, 0.55f, 22}, nearLayer{210, 0.25f, 16};
    // The sizes of the small cranes are in fact the larger ones. They look smaller because their
    // layer is at 340 instead of 210.
    const std::vector<CranePlace> small{{-74, 0, 1.15f}, {66, 8, -1.2f}, {106, 8, -1.2f}},
        large{{-60, 14, 1}, {55, 0, -0.95f}};
    Scenery harbour{
        .far = {Town(), Cranes(farLayer, 0.22f, small), Trolleys(farLayer, 0.22f, small),
                Cranes(nearLayer, 0.26f, large), Trolleys(nearLayer, 0.26f, large),
                Clouds({{48, 16, 65, 2.1f},
                        {84, 63, 50, 1.7f},
                        {31, 104, 73, 1.7f},
                        {-152, 16, 47, 0.9f},
                        {-1, 100, 82, 1.9f},
                        {125, 18, 77, 2.6f},
                        {98, 89, 28, 2.5f},
                        {89, 83, 66, 1.8f},
                        {-53, 103, 69, 1.4f},
                        {124, 33, 80, 1.7f},
                        {-104, 78, 57, 1.2f},
                        {140, 78, 34, 2.7f},
                        {11, 44, 46, 0.9f},
                        {71, 56, 52, 1.6f},
                        {-69, 60, 32, 2.7f}},
                       0.2f),
                Sky(), Stars(36, 90, 0.22f)},
        .near = {Quays(), LampPosts(), ContainerShip({{-37, waterHeight, 150}, {0, 64, 0}, vec3(1.25f)})},
    };
    // At x 20 the first column starts at 16.9, behind the lamp posts at 15.8. On the left, no
    // stack stands between z 100 and 190, which leaves room for the ship at z 150.
    AddContainers(harbour.near,
                  {{-20, 17, 2, 1},  {-19.5f, 30, 3, 2}, {-20, 46, 2, 3}, {-19.5f, 62, 4, 0}, {-20, 82, 3, 4},
                   {-20, 100, 4, 1}, {20.5f, 9, 1, 3},   {20, 24, 3, 0},  {20, 39, 2, 4},     {19.5f, 54, 3, 2},
                   {20, 72, 2, 1},   {20, 90, 4, 3},     {20, 108, 3, 0}, {-20, 190, 3, 2},   {-19.5f, 206, 2, 0},
                   {-20, 222, 4, 3}, {-20, 240, 2, 4},   {20, 126, 2, 2}, {19.5f, 144, 4, 1}, {20, 162, 3, 4},
                   {20, 180, 2, 0},  {19.5f, 198, 3, 3}, {20, 216, 4, 2}, {20, 236, 2, 1}});
    return harbour;
}
