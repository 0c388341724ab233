/*
 * Puts together a mountain scene: ridges with flat trees, mist, a moon, and near pines, mounds and
 * a log cabin. PineRidge() calls the builders and sorts their pieces into a far and a near list.
 * Distant trees are cheap triangles merged into the mesh of their ridge, while near pines are one
 * solid mesh repeated at many spots. The random parts use fixed seeds, so the scene is the same
 * each time it is built.
 */
#include "engine/base/Random.h"
#include "world/shapes/SceneryParts.h"

using namespace SceneryParts;

namespace {

// The base colour of the near pines. Trunk and cones multiply it by their own shade.
const vec3 needles(0.56f, 0.84f, 0.84f);
// Used for both the windows and the halo of the cabin, so that the two match.
const Paint windowLight = Mix(Role::Accent, Rgb(0xFFB070), 0.55f);

/// Builds a large full moon with two grey spots, to the left of the road.
Piece Moon() {
    // The spots lie one unit nearer than the plate, so that they show in front of it, and inside
    // its radius of 27. The larger one is 10 from the centre and has a radius of 8, so it reaches
    // 18.
    return {
        .name = "moon",
        .glows = {Glow::InSky({-76, 62, 498}, vec2(100), Role::Fog, 0.19f),
                  Glow::InSky({-76, 62, 498}, vec2(27), Mix(Role::Fog, Colours::white, 0.7f), 0.36f, GlowShape::Plate),
                  Glow::InSky({-84, 68, 497}, vec2(8), Role::SkyBottom, 0.05f, GlowShape::Plate),
                  Glow::InSky({-67, 56, 497}, vec2(5), Role::SkyBottom, 0.05f, GlowShape::Plate)},
        .response = {.beat = 0.4f}};
}

/// Adds a tree of three flat triangles, enough for a distant ridge.
void AddFarPine(MeshBuilder& builder, vec3 foot, float height) {
    // The triangles are each 0.48 of the height and start at 0, 0.26 and 0.52 of it, so the last
    // one ends exactly at the full height. Their half widths shrink from 0.3 to 0.23 and 0.16.
    for (int i = 0; i < 3; ++i) {
        const float step = float(i), half = height * (0.3f - 0.07f * step);
        // Each triangle lies 0.01 nearer to the viewer than the one below, so overlapping parts
        // don't share a plane. The half turn points the flat side at the viewer.
        builder.Add(Shape::Flat({{-half, 0}, {half, 0}, {0, 0.48f * height}}),
                    At(foot + vec3(0, 0.26f * step * height, -0.01f * step), {0, 180, 0}));
    }
}

// Builds one layer of ridges with `trees` trees for each copy of a ridge. Zero trees give bare
// rock.
Piece WoodedRidges(const Layer& layer, int trees, float treeHeight, const std::vector<Ridge>& ridges) {
    MeshBuilder builder;
    // The distance is the seed, so each layer gets its own trees. Two layers with the same whole
    // distance would draw the same numbers.
    RandomSource random{uint64_t(layer.distance)};
    for (const Ridge& ridge : ridges) {
        AddRidge(builder, ridge, 44);
        for (int i = 0; i < Ridge::copies * trees; ++i) {
            // A tree height of 9 gives trees from 5.4 to 11.7. The draws follow one sequence, so
            // one more draw here would change all later trees of the layer.
            const float height = treeHeight * random.Between(0.6f, 1.3f);
            // spreads the trees over all copies of the ridge
            const vec3 crest = ridge.Crest(random.Between(0.02f, 1.0f) + float(i % Ridge::copies));
            // Sinks the foot by 0.18 of the height, so that no gap shows where the crest slopes,
            // and moves the tree a little in front of the ridge.
            AddFarPine(builder, crest - vec3(0, 0.18f * height, random.Between(0.2f, 1.2f)), height);
        }
    }
    return FarLayer("ridge", builder, layer, 0.18f, 0.97f);
}

/// Builds banks of mist between the ridges.
Piece Mist() {
    // Mist has no mesh, just twelve wide, low glows. Their depths, from 174 to 374, spread them
    // among the ridges.
    Piece mist{.name = "mist", .response = {.beat = 0.3f, .held = 0.6f}};
    RandomSource random(12);
    for (int i = 0; i < 12; ++i)
        mist.glows.push_back(
            Glow::Upright({random.Between(-95.0f, 95.0f), random.Between(1.0f, 14.0f), random.Between(174.0f, 374.0f)},
                          {random.Between(34.0f, 74.0f), random.Between(3.0f, 6.0f)}, Role::Fog, 0.16f));
    return mist;
}

/// Builds pines 10 units high: four stacked cones, each darker at its foot.
Piece Pines(std::string_view name, const std::vector<Spot>& spots, Pulse pulse) {
    MeshBuilder pine;
    pine.Add(Shape::Cylinder(0.22f, 0.34f, 2, 6), At({0, 1, 0}), needles * vec3(0.8f, 0.6f, 0.6f));
    for (int i = 0; i < 4; ++i) {
        // The cones get smaller upwards: their radii are 2.5, 1.95, 1.4 and 0.85. Their centres
        // are 1.95 apart, less than the height of a cone, so they overlap. The last one ends at
        // 8.75 + 1.425, just above 10.
        const float step = float(i), height = 3.6f - 0.25f * step;
        // `place` is measured from the centre of the cone, so place.y / height + 0.5 runs from 0
        // at its foot to 1 at its tip. The brightness then goes from 0.62 to 1.24.
        pine.Add(Shape::Cone(2.5f - 0.55f * step, height, 8), At({0, 2.9f + 1.95f * step, 0}, {0, 24 * step, 0}),
                 [=](vec3 place, vec3) { return vec4(needles * (0.62f + 0.62f * (place.y / height + 0.5f)), 0); });
    }
    return {.name = name,
            .mesh = pine.mesh,
            .look = NearLook(Role::Accent, 0.25f),
            .spots = WithOuterCopies(spots),
            .pulse = pulse};
}

// The mesh is about 10 high, so the wanted height divided by 10 is the scale: 14 gives 1.4. The
// turn comes from x, which keeps neighbours from looking alike.
Spot Pine(float x, float z, float height) { return {{x, waterHeight, z}, {0, 37 * x, 0}, vec3(height / 10)}; }

// `radius` scales the mound sideways only; its height is the same for all mounds.
struct Mound {
    float x, z, radius;
};

/// Builds low mounds under the trees.
Piece Mounds(const std::vector<Mound>& mounds) {
    MeshBuilder builder;
    // A sphere stretched to 1.9 upwards and lowered by 0.5 has its top at 1.4. The shade uses the
    // height before stretching, so it runs from 0.6 at the middle of the sphere to 1.2 at the top.
    builder.Add(Shape::Icosphere(1, 4), At({0, -0.5f, 0}, vec3(0), {1.05f, 1.9f, 0.9f}), [](vec3 place, vec3) {
        return vec4((0.6f + 0.6f * std::max(0.0f, place.y)) * vec3(1, 1.12f, 1.08f), 0);
    });
    builder.FlattenBelow(0);
    Piece piece{.name = "mound", .mesh = builder.mesh, .look = NearLook(Role::Accent, 0.15f), .spots = {}};
    for (const Mound& mound : mounds)
        piece.spots.push_back({{mound.x, waterHeight, mound.z}, {0, 9 * mound.x, 0}, {mound.radius, 1, mound.radius}});
    // Must come after the loop, or the mounds added later would get no copies.
    piece.spots = WithOuterCopies(piece.spots);
    return piece;
}

// Builds a cabin with its door and windows facing -z, towards the viewer.
Piece LogCabin(const Spot& spot) {
    MeshBuilder cabin;
    cabin.Add(Shape::Box({5, 2.6f, 4}), At({0, 1.3f, 0}), vec3(1.25f, 1, 0.95f));
    // The roof is 6.4 wide over walls of 5, so it hangs over by 0.7 on each side. It starts at
    // 2.5, slightly below the top of the walls, which hides the joint.
    cabin.Add(Shape::Prism({{-3.2f, 0}, {3.2f, 0}, {0, 2.6f}}, 4.8f), At({0, 2.5f, 0}), vec3(0.85f, 0.8f, 0.85f));
    // The chimney reaches from 3.3 to 5.5. Its foot is hidden inside the roof, which is about 3.6
    // high at the outer side of the chimney, and its top is above the ridge at 5.1.
    cabin.Add(Shape::Box({0.7f, 2.2f, 0.7f}), At({1.5f, 4.4f, 0.8f}), vec3(1, 0.9f, 0.9f));
    for (const float side : {-1.3f, 1.3f})
        cabin.Add(Shape::Box({1, 1, 0.1f}), At({side, 1.5f, -2.05f}), {vec3(1, 0.93f, 0.8f), 1});
    cabin.Add(Shape::Box({0.9f, 1.7f, 0.1f}), At({0, 0.95f, -2.05f}), vec3(0.7f, 0.55f, 0.5f));
    return {.name = "log cabin",
            .mesh = cabin.mesh,
            .look = NearLook(windowLight),
            .spots = {spot},
            .glows = {Glow::Upright({0, 1.7f, -2.6f}, vec2(4), windowLight, 0.45f)},
            .pulse = Pulse::Ship,
            .reflection = 0.2f};
}

} // namespace

// The four layers run from the farthest to the nearest, and their trees grow from 9 to 11 and 13;
// the farthest has none. The cabin is raised by 0.7 because it stands on the mound at {19, 50.5},
// so move the two together.
Scenery PineRidge() {
    return {
        .far =
            {WoodedRidges(
                 {438, 0.8f, 42}, 0, 0,
                 {{-30, 200, {0, 10.7f, 22.3f, 31, 29.9f, 35.2f, 38.8f, 32.2f, 39.8f, 48.6f, 46.5f, 53.9f, 52.6f}},
                  {-40, -240, {0, 8.7f, 16.5f, 21.4f, 26.6f, 23.8f, 26, 30.4f, 28.5f, 35.1f, 40, 41.9f, 36.4f}}}),
             WoodedRidges(
                 {348, 0.62f, 34}, 46, 9,
                 {{26, 196, {0, 8, 15.7f, 21, 19.7f, 26.7f, 26.2f, 23.1f, 24.7f, 34.5f, 31.2f, 35.1f, 36.9f}},
                  {-18, -188, {0, 7.1f, 11.9f, 18.4f, 18.8f, 19.6f, 23.2f, 19.6f, 22.1f, 28.7f, 26.2f, 30.4f, 34.2f}}}),
             WoodedRidges(
                 {253, 0.4f, 24}, 40, 11,
                 {{34, 154, {0, 4.4f, 8.7f, 13.2f, 13, 12.7f, 14.2f, 16.4f, 17.5f, 18.7f, 22.3f, 22.9f, 20.8f}},
                  {-38, -158, {0, 5.8f, 10.7f, 13.9f, 16.6f, 17.4f, 15.4f, 18, 23.2f, 24.8f, 26.4f, 25.9f, 23.6f}}}),
             WoodedRidges({178, 0.18f, 16}, 30, 13,
                          {{37, 117, {0, 2.9f, 4.5f, 6.3f, 7.5f, 6.6f, 7.4f, 9.6f, 9.7f, 11.2f, 13.1f, 10.7f, 9.5f}},
                           {-33, -113, {0, 2.4f, 5.1f, 5.3f, 5.9f, 7.7f, 6.4f, 7.5f, 10.7f, 10.4f, 10.7f, 11, 8.8f}}}),
             Clouds({{74, 46, 34, 1.6f},
                     {90, 51, 76, 1.9f},
                     {-81, 43, 61, 2.6f},
                     {126, 57, 75, 0.9f},
                     {-31, 52, 76, 1.8f},
                     {-98, 57, 49, 1.2f},
                     {-2, 65, 85, 2.6f}},
                    0.14f),
             Moon(), Stars(60, 70, 0.25f), Mist()},
        .near = {Pines("small pine",
                       {Pine(-15.5f, 12, 9), Pine(-19, 20, 14), Pine(-17, 44, 12), Pine(-20, 84, 14), Pine(16.5f, 5, 8),
                        Pine(20, 16, 13), Pine(18, 80, 12), Pine(-17, 138, 12), Pine(19, 146, 13), Pine(-20, 166, 14),
                        Pine(17, 182, 11), Pine(-16, 200, 10), Pine(20, 214, 14), Pine(-19, 232, 13),
                        Pine(17, 246, 11)},
                       Pulse::Ship),
                 Pines("tall pine", {Pine(-25, 33, 17),  Pine(-23, 58, 16),   Pine(-31, 72, 19), Pine(27, 30, 17),
                                     Pine(29, 46, 15),   Pine(24.5f, 62, 16), Pine(33, 66, 19),  Pine(28, 96, 17),
                                     Pine(-27, 104, 17), Pine(-38, 50, 20),   Pine(40, 44, 20),  Pine(-34, 118, 18),
                                     Pine(36, 122, 18),  Pine(-28, 150, 17),  Pine(30, 158, 18), Pine(-36, 176, 20),
                                     Pine(26, 194, 16),  Pine(-26, 212, 17),  Pine(34, 226, 19), Pine(-32, 242, 18),
                                     Pine(28, 240, 16)},
                       Pulse::None),
                 Mounds({{-18.5f, 18, 6},
                         {-24, 34, 7},
                         {-19, 50, 6},
                         {-27, 66, 8},
                         {21, 13, 6},
                         {26, 32, 7},
                         {19, 50.5f, 7},
                         {29, 64, 8},
                         {24, 82, 7},
                         {-24, 92, 7},
                         {-20, 138, 6},
                         {24, 150, 8},
                         {-25, 162, 8},
                         {22, 188, 7},
                         {-22, 206, 7},
                         {25, 220, 8},
                         {-24, 238, 8},
                         {21, 243, 6}}),
                 LogCabin({{17.2f, waterHeight + 0.7f, 50}, {0, 18, 0}, vec3(1.15f)}), Fireflies()},
    };
}
