/*
 * Puts together a river scene from hills, a lit bridge, tea houses, trees and paper lanterns.
 * PaperLanterns() calls one builder for each kind of object; such a builder collects shapes around
 * the origin in a MeshBuilder and returns a Piece that joins the mesh with its spots, glows and
 * motion. Distant pieces and near ones go into two separate lists. OnWater, Seen and Aloft turn
 * the numbers in the tables into spots. The builders share no changing state, so one piece can be
 * altered without touching the others.
 */
#include "world/shapes/SceneryParts.h"

using namespace SceneryParts;

namespace {

// The sky lanterns and the water lanterns both glow in this colour, so that they look like the
// same paper.
const Paint paperLight = Mix(Role::Accent, Colours::white, 0.45f);

// Joins all ridges of a layer into one mesh, so that they share one distance and one look.
Piece Hills(const Layer& layer, const std::vector<Ridge>& ridges) {
    MeshBuilder builder;
    for (const Ridge& ridge : ridges) AddRidge(builder, ridge);
    return FarLayer("hills", builder, layer, 0.25f);
}

// The moon has no mesh. Two glows with the same centre form it: a wide, faint halo of radius 46
// and a brighter plate of radius 13.
Piece Moon() {
    return {
        .name = "moon",
        .glows = {Glow::InSky({76, 52, 478}, {46, 46}, Mix(Role::Fog, Colours::white, 0.4f), 0.14f),
                  Glow::InSky({76, 52, 478}, {13, 13}, Mix(Role::Fog, Colours::white, 0.75f), 0.36f, GlowShape::Plate)},
        .response = {.beat = 0.6f}};
}

/// Builds a footbridge across the whole river, with nine lamps on its rail.
Piece Footbridge() {
    // A quarter wave of the cosine: 1 in the middle and about 0 where x reaches `half`. Beyond
    // that it turns negative, so callers must keep x within `half` or test for it.
    const auto arch = [](float x, float half) { return std::cos(x / half * 1.5708f); };
    std::vector<vec3> deck, opening;
    // Both lists get one point per step at the same x, so they stay equally long and can be joined
    // as the upper and lower edge of a ribbon. The 25 points run from -40 to 40.
    for (int i = 0; i <= 24; ++i) {
        const float x = -40 + 80 * float(i) / 24;
        // The deck climbs from 2.5 at the ends to 2.5 + 9.5 = 12 in the middle.
        deck.emplace_back(x, 2.5f + 9.5f * arch(x, 40), 0);
        // The lower edge of the bridge. In the middle it lies at 10 - 1 = 9, which leaves 3 units
        // of bridge above the opening. From 30 outwards it is 0, so there the bridge is solid down
        // to its foot.
        opening.emplace_back(x, std::abs(x) < 30 ? std::max(0.0f, 10 * arch(x, 30) - 1) : 0, 0);
    }
    MeshBuilder builder;
    builder.Add(Shape::Ribbon(deck, opening), mat4(1), 0.5f); // the bridge is dark, since the light is behind it
    // Seventeen posts, 4.75 apart. A post is 2.6 high and centred, so its foot is at 2.5 + 9.4 *
    // arch. That is at most 0.1 below the deck, and no gap shows.
    for (int i = 0; i <= 16; ++i) {
        const float x = -38 + 4.75f * float(i);
        builder.Add(Shape::Box({0.5f, 2.6f, 0.3f}), At({x, 3.8f + 9.4f * arch(x, 40), 0}));
    }
    Piece bridge = FarLayer("footbridge", builder, {214.5f, 0.22f, 6}, 0.3f);
    bridge.response = {.beat = 0.4f};
    // The lamps are 9.5 apart, so they stand on every second post, 0.5 above its top. Change this
    // step together with that of the posts.
    for (int i = 0; i <= 8; ++i) {
        const float x = -38 + 9.5f * float(i), height = 5.6f + 9.4f * arch(x, 40);
        // A lamp has three glows: a coloured halo, a small pale core one unit nearer to the
        // viewer, and a faint, tall reflection at the negative height. In the middle the lamp is
        // at 5.6 + 9.4 = 15 and its reflection at -15.
        bridge.glows.push_back(Glow::Upright({x, height, -1}, vec2(2.4f), Role::Accent, 0.9f));
        bridge.glows.push_back(Glow::Upright({x, height, -2}, vec2(0.7f), Mix(Role::Accent, Colours::white, 0.5f)));
        bridge.glows.push_back(Glow::Upright({x, -height, -2}, {1, 3}, Role::Accent, 0.25f));
    }
    return bridge;
}

/// Builds tea houses. Each floor is smaller than the one below and has its own roof.
Piece TeaHouse(int floors, const std::vector<Spot>& spots) {
    MeshBuilder house;
    house.Add(Shape::Box({9, 1.2f, 7}), At({0, 0.6f, 0}), vec3(0.9f, 0.9f, 0.95f));
    // `foot` is the height where the current floor starts, and `width` is its width. The first
    // floor stands on the base, which is 1.2 high.
    float foot = 1.2f, width = 7;
    for (int floor = 0; floor < floors; ++floor) {
        house.Add(Shape::Box({width, 3, width * 0.75f}), At({0, foot + 1.5f, 0}), vec3(1.25f, 1.1f, 1.1f));
        // The front wall is at -0.375 * width, half the depth of the floor. The windows are
        // centred 0.03 in front of it and are 0.1 thick, so they stand out by 0.08 and never share
        // a plane with the wall.
        for (const float window : {-1.0f, 0.0f, 1.0f})
            house.Add(Shape::Box({width * 0.2f, 1.7f, 0.1f}),
                      At({window * width * 0.29f, foot + 1.5f, -width * 0.375f - 0.03f}),
                      {vec3(1, 0.92f, 0.8f), 0.92f});
        // Four sides make this cylinder a sloping square roof, and the turn of 45 degrees lines it
        // up with the walls. It starts at 2.95 above the foot, just below the top of the walls at
        // 3.
        house.Add(Shape::Cylinder(width * 0.42f, width * 0.86f, 1.1f, 4), At({0, foot + 3.5f, 0}, {0, 45, 0}),
                  vec3(0.75f, 0.7f, 0.8f));
        // The steeper upper roof starts at 4 and ends at 5 above the foot. On lower floors it
        // reaches into the next floor, which starts at 4.1; on the last floor it forms the peak.
        house.Add(Shape::Cylinder(width * 0.12f, width * 0.44f, 1, 4), At({0, foot + 4.5f, 0}, {0, 45, 0}),
                  vec3(0.7f, 0.65f, 0.75f));
        // Must come last in the loop, since all parts above use the old values. The second floor
        // starts at 5.3 with a width of 5.04, the third at 9.4 with a width of about 3.63.
        foot += 4.1f;
        width *= 0.72f;
    }
    return {.name = "tea house",
            .mesh = house.mesh,
            .look = NearLook(Role::Accent, 0.4f, 0.8f),
            .spots = WithOuterCopies(spots),
            .glows = {Glow::Upright({0, 4.6f, -4}, vec2(6.7f), Role::Accent, 0.28f)},
            .pulse = Pulse::Ship,
            .reflection = 0.25f};
}

/// Builds trees with a crown of four round parts, and three small lamps below it.
Piece LampTree(const std::vector<Spot>& spots) {
    MeshBuilder tree;
    tree.Add(Shape::Dodecahedron(1.6f), At({0, 0.1f, 0}, vec3(0), {1.5f, 0.6f, 1.3f}), vec3(0.8f, 0.8f, 0.85f));
    tree.Add(Shape::Cylinder(0.2f, 0.42f, 4.6f, 7), At({0, 2.6f, 0}, {0, 0, 5}), vec3(0.95f, 0.8f, 0.8f));
    // Fakes light from above: leaves that face up get a brightness of 1.55, those that face down
    // 0.45. The last number is 0, so the crown has no light of its own.
    const auto leaves = [](vec3, vec3 normal) { return vec4((1 + 0.55f * normal.y) * vec3(1, 1.2f, 1.12f), 0); };
    // The first three numbers are the centre of a part and the fourth is its radius. The parts are
    // then pressed to 0.74 of their height.
    for (const vec4& puff : {vec4(0, 5.9f, 0, 2.1f), vec4(-1.8f, 5, 0.3f, 1.5f), vec4(1.7f, 5.2f, -0.3f, 1.6f),
                             vec4(0.4f, 7.3f, 0.2f, 1.35f)})
        tree.Add(Shape::Icosphere(puff.w, 2), At(vec3(puff), vec3(0), {1, 0.74f, 1}), leaves);
    // Must follow the last Add, since it can only treat parts that are already in the builder.
    // Here it matters for the stone at the foot, whose centre is just 0.1 above 0.
    tree.FlattenBelow(0);
    Piece piece{.name = "lamp tree",
                .mesh = tree.mesh,
                .look = NearLook(Role::Accent, 0.5f),
                .spots = WithOuterCopies(spots),
                .pulse = Pulse::Ship,
                .reflection = 0.2f};
    for (const vec2& lamp : {vec2(-1.7f, 4.1f), vec2(0, 3.6f), vec2(1.7f, 4.1f)})
        piece.glows.push_back(Glow::Upright({lamp, -1.6f}, vec2(0.8f), Role::Accent, 0.8f));
    return piece;
}

/// Returns the colour of lit paper, which is brighter near the flame.
vec4 Paper(vec3 place, vec3) {
    // `place` is measured from the centre of the part. A lantern 1.25 high has y from -0.625 to
    // 0.625, so `up` runs from about 0.16 to 0.84 and green falls from about 0.92 to 0.76. The low
    // end is therefore the palest.
    const float up = glm::clamp(0.5f + 0.55f * place.y, 0.0f, 1.0f);
    return {1, 0.95f - 0.22f * up, 0.9f - 0.3f * up, 1};
}

Piece SkyLanterns(std::string_view name, std::vector<Spot> spots) {
    MeshBuilder lantern;
    lantern.Add(Shape::Cylinder(0.62f, 0.44f, 1.25f, 10), mat4(1), Paper);
    // A half sphere, flattened to 0.45 of its height, closes the top. Its radius equals the upper
    // radius of the paper, so the two must change together.
    lantern.Add(Shape::SpherePart(0.62f, {0, 360}, {0, 90}, 10, 3), At({0, 0.62f, 0}, vec3(0), {1, 0.45f, 1}),
                {vec3(0.96f, 0.68f, 0.52f), 1});
    // Replaces any turn that the caller gave. The values come from x alone, so lanterns differ but
    // look the same in each run: x = -12.3 gives a turn of -369 degrees and a tilt of about 4.3.
    // The tilt stays within 6 degrees.
    for (Spot& spot : spots) spot.turn = {0, 30 * spot.place.x, 6 * std::sin(3 * spot.place.x)};
    return {.name = name,
            .mesh = lantern.mesh,
            .look = NearLook(paperLight, 0, 0.5f),
            .spots = spots,
            .glows = {Glow::Upright(vec3(0), vec2(2.5f), Role::Accent, 0.5f)},
            .pulse = Pulse::Cloud,
            .motion = MotionKind::Rise,
            .response = {.beat = 0.4f}};
}

// Builds lanterns that float on a round tray. The paper box starts at 0.1 and the tray ends at
// 0.16, so the box sits slightly inside it. The lying glow is the light on the water, drawn out
// towards the viewer.
Piece WaterLanterns(std::vector<Spot> spots) {
    MeshBuilder lantern;
    lantern.Add(Shape::RoundedBox({1.1f, 1, 1.1f}, 0.14f, 1), At({0, 0.6f, 0}), Paper);
    lantern.Add(Shape::Cylinder(0.95f, 0.8f, 0.16f, 10), At({0, 0.08f, 0}), {vec3(0.35f, 0.3f, 0.35f), 0.5f});
    for (Spot& spot : spots) spot.turn.y = 30 * spot.place.x;
    return {.name = "water lantern",
            .mesh = lantern.mesh,
            .look = NearLook(paperLight, 0, 0.5f),
            .spots = spots,
            .glows = {Glow::Upright({0, 0.6f, 0}, vec2(2.5f), Role::Accent, 0.5f),
                      Glow::Lying({0, 0.04f, -0.8f}, {1.6f, 2.6f}, Role::Accent, 0.4f)},
            .pulse = Pulse::Fish,
            .motion = MotionKind::Turn,
            .response = {.beat = 0.4f}};
}

Spot OnWater(float x, float z, float size, float turn = 0) { return {{x, waterHeight, z}, {0, turn, 0}, vec3(size)}; }

/// Places a far lantern by its position on the screen: `x` in half screen widths from the middle, `up` in degrees above
/// the horizon.
Spot Seen(float x, float up, float distance, float size) {
    // Assumes an eye at x = 0, z = 0 and 11.5 high that sees 0.348 units to each side per unit of
    // distance. Seen(0.5, 6.2, 165, ...) gives x = 0.5 * 165 * 0.348 = 28.7 and a height of 11.5 +
    // 17.9 = 29.4.
    return {{x * distance * 0.348f, 11.5f + std::tan(glm::radians(up)) * distance, distance}, vec3(0), vec3(size)};
}

// Takes plain world positions. The turn can stay zero, since SkyLanterns sets it.
Spot Aloft(float x, float height, float z, float size) { return {{x, height, z}, vec3(0), vec3(size)}; }

} // namespace

// The number of floors is part of the mesh, so tea houses of one, two and three floors need three
// calls, each with its own spots. SkyLanterns serves both lists: the far ones are placed by where
// they appear on the screen, the near ones by their position in the world.
Scenery PaperLanterns() {
    return {
        .far = {Hills({408, 0.72f, 26},
                      {{-2, -192, {0, 7.9f, 15.8f, 25.5f, 25.1f, 38.5f, 30.7f, 31.2f, 32.9f, 25, 34.2f, 34.7f, 39.5f}},
                       {2, 192, {0, 10.1f, 17.8f, 18.7f, 20.5f, 24.8f, 31, 34, 41.6f, 41.9f, 34.8f, 38.2f, 27.2f}}}),
                Hills({308, 0.5f, 20},
                      {{-30, -180, {0, 6.3f, 9.1f, 16.4f, 20.2f, 21.3f, 25.6f, 21, 19.6f, 21.1f, 21.1f, 22.8f, 29.7f}},
                       {30, 180, {0, 8.3f, 10.1f, 12.1f, 14.5f, 18.9f, 19.7f, 28.5f, 26.9f, 25.4f, 26, 19.6f, 19.4f}}}),
                Footbridge(),
                Clouds({{-86, 54, 60, 2.7f},
                        {-41, 43, 78, 1.2f},
                        {-60, 70, 64, 2},
                        {-123, 54, 39, 2.8f},
                        {-10, 60, 85, 0.9f},
                        {149, 41, 48, 1.6f},
                        {-78, 75, 47, 1.5f},
                        {23, 51, 41, 1.1f}},
                       0.16f),
                Moon(), Stars(60, 60, 0.27f),
                SkyLanterns("far lantern",
                            {Seen(-0.12f, 11.2f, 124, 1.6f), Seen(-0.52f, 3.4f, 138, 1.6f),
                             Seen(0.12f, 7.4f, 150, 1.7f), Seen(0.5f, 6.2f, 165, 1.7f), Seen(-0.7f, 6, 170, 1.8f),
                             Seen(0.22f, 12.9f, 170, 1.8f), Seen(-0.38f, 9.2f, 200, 1.9f), Seen(0.02f, 4.4f, 215, 1.9f),
                             Seen(0.7f, 9.4f, 205, 1.9f), Seen(-0.2f, 7.9f, 250, 2.1f), Seen(0.42f, 4.3f, 260, 2.1f),
                             Seen(-0.46f, 12.6f, 230, 2), Seen(0.3f, 6.1f, 300, 2.2f), Seen(-0.06f, 9.6f, 310, 2.3f),
                             Seen(0.57f, 11, 290, 2.2f), Seen(-0.84f, 9, 270, 2.1f)})},
        .near = {TeaHouse(1, {OnWater(30, 60, 0.95f, -30), OnWater(-28, 186, 1, 28)}),
                 TeaHouse(2, {OnWater(-33, 92, 1.2f, 24), OnWater(-52, 150, 1.3f, 20), OnWater(37, 200, 1.2f, -24)}),
                 TeaHouse(3, {OnWater(38, 128, 1.35f, -26), OnWater(-40, 232, 1.3f, 22)}),
                 LampTree({OnWater(-18.5f, 40, 1.15f, 194), OnWater(20, 22, 0.95f, 180), OnWater(-27, 68, 1.3f, 117),
                           OnWater(25, 94, 1.4f, 225), OnWater(-21, 128, 1.2f, 40), OnWater(23, 164, 1.2f, 300),
                           OnWater(-19, 208, 1.1f, 80), OnWater(26, 238, 1.4f, 150)}),
                 SkyLanterns("near lantern",
                             {Aloft(-12.3f, 13.2f, 25.5f, 1.25f), Aloft(14.4f, 16.6f, 27.5f, 1.3f),
                              Aloft(-13.4f, 20.7f, 43.5f, 1.35f), Aloft(16, 16.2f, 55.5f, 1.3f),
                              Aloft(-21.4f, 25.3f, 47.5f, 1.4f), Aloft(13, 27, 73.5f, 1.5f),
                              Aloft(-13, 21.7f, 85.5f, 1.5f), Aloft(24.5f, 31.2f, 69.5f, 1.5f),
                              Aloft(13.5f, 14, 140, 1.3f), Aloft(-15, 17, 158, 1.3f), Aloft(15, 21, 182, 1.4f),
                              Aloft(-16, 16, 196, 1.3f), Aloft(21, 26, 206, 1.4f), Aloft(-14, 27, 222, 1.5f),
                              Aloft(14, 19, 236, 1.4f), Aloft(-24, 30, 246, 1.5f)}),
                 WaterLanterns(
                     {OnWater(-14.5f, 14, 1.1f), OnWater(-13.2f, 21, 0.9f), OnWater(15, 33, 1.1f), OnWater(13.5f, 6, 1),
                      OnWater(17, 52, 1.2f), OnWater(-15, 54, 1.2f), OnWater(-19, 80, 1.3f), OnWater(16, 70, 1.2f),
                      OnWater(-13.5f, 100, 1.2f), OnWater(14, 108, 1.2f), OnWater(-13, 1, 0.9f), OnWater(17, 132, 1.2f),
                      OnWater(-15, 146, 1.1f), OnWater(14, 160, 1), OnWater(-14, 176, 1.2f), OnWater(15, 190, 1.2f),
                      OnWater(-16, 204, 1.1f), OnWater(14.5f, 222, 1.2f), OnWater(-13.5f, 238, 1)})},
    };
}
