/*
 * Builds an evening bay: headlands, clouds, a low sun and stars far away, and a lighthouse, boats
 * and rocks in the water nearby. EveningBay holds the places, and the functions above it turn them
 * into pieces. The near pieces are modelled around their own origin, with y = 0 as the water line,
 * and their spots lift them to `waterHeight`. Glows aren't part of a mesh, so their positions have
 * to repeat those of the lamps they belong to.
 */
#include "engine/base/Random.h"
#include "world/shapes/SceneryParts.h"

using namespace SceneryParts;

namespace {

// Joins all ridges of a layer into one mesh, so that the left and right headlands form a single
// piece with the same haze.
Piece Headlands(const Layer& layer, const std::vector<Ridge>& ridges) {
    MeshBuilder builder;
    for (const Ridge& ridge : ridges) AddRidge(builder, ridge);
    return FarLayer("headlands", builder, layer, 0.22f);
}

/// Builds the setting sun, on the horizon to the left of the road.
Piece Sun() {
    // The plate is centred at y = 6 with a radius of 14, so its lower part lies below y = 0 and
    // the sun looks partly set. The wide glow around it shares its x and has to move with it.
    const Paint warm = Mix(Role::Fog, Colours::white, 0.4f), hot = Mix(Role::Fog, Colours::white, 0.6f);
    return {.name = "sun",
            .glows = {Afterglow(-39, 150, 0.24f), Glow::InSky({-39, 12, 478}, {60, 25}, warm, 0.2f),
                      Glow::InSky({-39, 6, 478}, {14, 14}, hot, 0.25f, GlowShape::Plate)},
            .response = {.beat = 0.6f}};
}

/// Builds thirty lit windows along the left headland. The lower ones are reflected in the water.
Piece TownLights() {
    Piece lights{.name = "town lights", .response = {.beat = 0.4f}};
    RandomSource random(30);
    for (int i = 0; i < 30; ++i) {
        // Squaring `up` crowds the lights near the shore: half of them, those with `up` below 0.5,
        // fall in the lowest 2 of the 8 units.
        const float x = random.Between(-78.0f, -52.0f), up = random.Between(0.0f, 1.0f),
                    height = waterHeight + 0.8f + 8 * up * up;
        lights.glows.push_back(Glow::Upright({x, height, 216}, vec2(random.Between(0.55f, 1.05f)), Role::Accent, 0.9f));
        // Applies to lights less than about 3.2 above the water, as 0.8 + 8 * 0.55 * 0.55 = 3.22.
        // The reflection is a narrow, faint streak that reaches from 7.5 to 0.5 below the water
        // level.
        if (up < 0.55f)
            lights.glows.push_back(Glow::Upright({x, waterHeight - 4, 215}, {0.35f, 3.5f}, Role::Accent, 0.3f));
    }
    return lights;
}

// The height of the lamp after scaling: Lighthouse puts the lamp at 16.9 and enlarges everything
// by 1.2, which gives 20.28. Its glow and the beams don't go through that scaling, so this number
// has to follow when either value changes.
constexpr float lanternHeight = 20.3f;

/// Builds a lighthouse on a flat rock, with the keeper's house next to it.
Piece Lighthouse(const std::vector<Spot>& spots) {
    MeshBuilder tower;
    // Set before the first part is added, so that the whole building is enlarged and the numbers
    // below stay in unscaled units.
    tower.base = At(vec3(0), vec3(0), vec3(1.2f));
    tower.Add(Shape::Dodecahedron(6), At({0, -1.6f, 0}, {10, 20, 0}, {1.5f, 0.8f, 1}), vec3(0.9f, 0.9f, 0.95f));
    tower.Add(Shape::Dodecahedron(4), At({7, -1.2f, 1}, {30, 60, 0}, {1.3f, 0.7f, 1}), vec3(0.8f, 0.8f, 0.9f));
    tower.Add(Shape::Dodecahedron(3), At({-7, -1.2f, -1}, {0, 40, 0}, {1.3f, 0.6f, 1}), vec3(0.8f, 0.8f, 0.9f));
    const Tint light(vec3(2.5f, 2.2f, 2), 0.12f), dark(vec3(1.1f, 0.95f, 1.05f));
    for (int i = 0; i < 5; ++i) {
        // Each section is as wide at its top as the next one is at its foot, so the tower narrows
        // without steps from 1.9 to 1.15. The five sections reach from 2.5 to 15.5, where the
        // gallery begins.
        const float bottom = 1.9f - 0.15f * float(i);
        tower.Add(Shape::Cylinder(bottom - 0.15f, bottom, 2.6f, 16), At({0, 3.8f + 2.6f * float(i), 0}),
                  i % 2 ? dark : light);
    }
    tower.Add(Shape::Cylinder(1.75f, 1.45f, 0.5f, 16), At({0, 15.7f, 0}), vec3(1.2f, 1.1f, 1.2f));
    tower.Add(Shape::Cylinder(0.95f, 0.95f, 1.9f, 12), At({0, 16.9f, 0}), {1, 1});
    tower.Add(Shape::Cone(1.45f, 1.5f, 16), At({0, 18.6f, 0}), dark);

    tower.Add(Shape::Box({3.4f, 1.8f, 2.2f}), At({4.4f, 2.6f, 0.5f}), vec3(1.8f, 1.6f, 1.6f));
    tower.Add(Shape::Prism({{-2, 0}, {2, 0}, {0, 1.2f}}, 2.6f), At({4.4f, 3.5f, 0.5f}), vec3(1, 0.85f, 0.95f));
    // The front wall of the house is at z = 0.5 - 1.1 = -0.6, and this lit window is fixed to its
    // outside.
    tower.Add(Shape::Box({0.5f, 0.6f, 0.1f}), At({4, 2.7f, -0.65f}), {1, 1});
    // Comes after the last part, as the rocks at the foot reach below the water line.
    tower.FlattenBelow(0);
    return {.name = "lighthouse",
            .mesh = tower.mesh,
            .look = NearLook(Mix(Role::Accent, Colours::white, 0.4f), 0.4f, 0.62f),
            .spots = spots,
            .glows = {Glow::Upright({0, lanternHeight, -3}, vec2(7), Role::Accent, 0.8f)},
            .pulse = Pulse::Ship,
            .reflection = 0.25f};
}

/// Builds the two beams of the lighthouse, which point in opposite directions.
Piece Beams(std::vector<Spot> spots) {
    // Changes its own copy of the spots, so the lighthouse that shares them stays on the water.
    // The origin of the piece is now the lamp, around which the beams turn.
    for (Spot& spot : spots) spot.place.y += lanternHeight;
    const Paint light = Mix(Role::Accent, Colours::white, 0.2f);
    // A beam runs from `place - up` to `place + up`. The first one therefore starts at the origin,
    // in the lamp, and ends at (-60, 4, 0); the second leaves the same point for (60, -4, 0), so
    // together they form one straight line. The second is fainter.
    return {.name = "beams",
            .spots = spots,
            .glows = {{{-30, 2, 0}, {0, 4, 0}, {-30, 2, 0}, light, 0.42f, GlowShape::Beam},
                      {{30, -2, 0}, {0, 4, 0}, {30, -2, 0}, light, 0.28f, GlowShape::Beam}},
            .motion = MotionKind::Sweep};
}

/// Builds sailing boats with glowing sails.
Piece SailingBoat(const std::vector<Spot>& spots) {
    // Returns a colour function for one sail, which glows less towards its top. The main sail goes
    // from about 0.9 at y = 1.3 to 0.62 at y = 6.8.
    const auto sail = [](vec3 colour, float glow) {
        return [=](vec3 place, vec3) { return vec4(colour, glow - 0.05f * place.y); };
    };
    MeshBuilder boat;
    boat.Add(Shape::Prism({{-2.2f, 0.9f}, {-1.6f, -0.1f}, {1.7f, -0.1f}, {2.5f, 1}}, 1.1f, 0.08f, 1), mat4(1),
             vec3(1.1f, 0.95f, 1));
    boat.Add(Shape::Cylinder(0.05f, 0.07f, 6.4f, 6), At({0.1f, 3.8f, 0}), vec3(1));
    boat.Add(Shape::Prism({{0.25f, 1.3f}, {2.4f, 1.3f}, {0.25f, 6.8f}}, 0.05f), mat4(1),
             sail({1, 0.93f, 0.92f}, 0.96f));
    boat.Add(Shape::Prism({{-0.05f, 1.5f}, {-0.05f, 6.2f}, {-1.7f, 1.5f}}, 0.05f), mat4(1),
             sail({0.88f, 0.76f, 0.82f}, 0.86f));
    // The lamp sits on the top of the mast, which ends at 7. The glow below uses the same
    // position.
    boat.Add(Shape::Sphere(0.16f, 8, 6), At({0.1f, 7.1f, 0}), {1, 1});
    boat.FlattenBelow(0);
    return {.name = "boat",
            .mesh = boat.mesh,
            .look = NearLook(),
            .spots = WithOuterCopies(spots),
            .glows = {Glow::Upright({0.1f, 7.1f, 0}, vec2(1.2f), Role::Accent, 0.7f)},
            .pulse = Pulse::Ship,
            .motion = MotionKind::Rock,
            .reflection = 0.28f};
}

/// Builds pairs of rocks, one large and one small, half under water.
Piece Rocks(const std::vector<Spot>& spots) {
    MeshBuilder rocks;
    // Both rocks are the same unit shape, turned and stretched differently so that they don't look
    // alike.
    rocks.Add(Shape::Dodecahedron(1), At({-1.8f, 0, 1}, {-10, 120, 0}, {3.3f, 2.3f, 3.3f}), vec3(0.8f, 0.78f, 0.82f));
    rocks.Add(Shape::Dodecahedron(1), At({1.7f, 0, -1}, {60, 60, 0}, {2.1f, 1.5f, 2.1f}), vec3(0.8f, 0.78f, 0.82f));
    rocks.FlattenBelow(0);
    return {.name = "rocks",
            .mesh = rocks.mesh,
            .look = NearLook(Role::Accent, 0.6f),
            .spots = WithOuterCopies(spots),
            .pulse = Pulse::Stone,
            .reflection = 0.2f};
}

} // namespace

Scenery EveningBay() {
    // Lighthouse and Beams get the same list, which keeps the beams on their tower when it is
    // moved.
    const std::vector<Spot> lighthouses{{{29, waterHeight, 122}}};
    return {
        .far = {Headlands(
                    {398, 0.74f, 20},
                    {{14, 184, {0, 6.9f, 12.6f, 18, 20.1f, 19.8f, 24.4f, 26.1f, 24.4f, 22.8f, 24.3f, 30.1f, 29.4f}},
                     {-62, -212, {0, 5.6f, 9.4f, 13.1f, 14.5f, 17.6f, 18.3f, 17.7f, 17.5f, 20, 20.9f, 18.8f, 23}}}),
                Headlands({308, 0.52f, 18},
                          {{-52, -202, {0, 6.9f, 12.2f, 16.7f, 20, 19.3f, 22.9f, 24.4f, 23.6f, 21, 27.1f, 29, 28.8f}},
                           {52, 202, {0, 5.2f, 8.9f, 12.2f, 15, 17, 16, 15.8f, 19.7f, 18.5f, 18.4f, 20.3f, 23.8f}}}),
                Headlands(
                    {218, 0.28f, 14},
                    {{48, 158, {0, 5, 9.2f, 10.5f, 12.9f, 14.6f, 16.4f, 15.3f, 16.7f, 16, 17.8f, 19.9f, 23.2f}},
                     {-50, -160, {0, 3.8f, 6.3f, 8.5f, 10, 10.1f, 10.9f, 11.4f, 13.5f, 12.6f, 12.8f, 13.9f, 16.4f}}}),
                Clouds({{-108, 18, 30, 2.8f},
                        {20, 103, 74, 2.2f},
                        {-132, 86, 59, 1.1f},
                        {62, 101, 44, 1.2f},
                        {151, 60, 52, 2.1f},
                        {-31, 54, 82, 2.3f},
                        {-88, 95, 54, 1.1f},
                        {-79, 36, 85, 2.2f},
                        {101, 50, 59, 2.6f},
                        {93, 62, 67, 1},
                        {43, 95, 76, 2.1f},
                        {135, 74, 61, 2.3f},
                        {-78, 62, 58, 2.4f}},
                       0.22f),
                Sun(), Stars(80, 70, 0.32f), TownLights()},
        .near = {Lighthouse(lighthouses), Beams(lighthouses),
                 SailingBoat({{{-22, waterHeight, 62}, {0, 12, 0}, vec3(1.25f)},
                              {{-33, waterHeight, 112}, {0, 160, 0}, vec3(1.3f)},
                              {{20, waterHeight, 76}, {0, 192, 0}},
                              {{-25, waterHeight, 176}, {0, 200, 0}, vec3(1.2f)},
                              {{27, waterHeight, 204}, {0, 20, 0}, vec3(1.3f)},
                              {{-36, waterHeight, 236}, {0, 10, 0}, vec3(1.3f)}}),
                 Rocks({{{-16.8f, waterHeight, 27}},
                        {{18.8f, waterHeight, 45.5f}, {0, 180, 0}, vec3(1.15f)},
                        {{-17.5f, waterHeight, 5}, {0, 70, 0}, vec3(0.6f)},
                        {{16.5f, waterHeight, 12}, {0, 220, 0}, vec3(0.55f)},
                        {{-18, waterHeight, 148}, {0, 150, 0}, vec3(1.1f)},
                        {{20, waterHeight, 172}, {0, 30, 0}, vec3(1.2f)},
                        {{-17, waterHeight, 212}, {0, 250, 0}, vec3(0.8f)},
                        {{17.5f, waterHeight, 238}, {0, 100, 0}}})},
    };
}
