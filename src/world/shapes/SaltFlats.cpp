/*
 * Puts together a salt plain under a starry sky, with flat mesas far away and an arch, stone
 * stacks, crystals and cracks nearby. SaltFlats() calls the builders and sorts their pieces into a
 * far and a near list. Lights in the sky go through AddMirrored, which adds their image below the
 * water height, so the ground seems to reflect them. Random values come from a fixed seed, and
 * other variations are computed from an index or a position, so the scene needs no stored state.
 */
#include "engine/base/Random.h"
#include "world/shapes/SceneryParts.h"

using namespace SceneryParts;

namespace {

/// Adds a light in the sky, and its fainter reflection in the salt.
void AddMirrored(Piece& piece, vec3 place, vec2 radius, const Paint& colour, float strength, float reflection,
                 GlowShape shape = GlowShape::Disc) {
    piece.glows.push_back(Glow::InSky(place, radius, colour, strength, shape));
    // Mirrors the height at the water: a light 50 above it gets an image 50 below. A `reflection`
    // of 0 still adds the second glow, with no strength.
    piece.glows.push_back(
        Glow::InSky({place.x, 2 * waterHeight - place.y, place.z}, radius, colour, strength * reflection, shape));
}

/// Builds a moon with a thin ring around it, to the right of the road.
Piece RingedMoon() {
    Piece moon{.name = "moon", .response = {.beat = 0.6f}};
    const vec3 place(92, 48, 518);
    // Three lights share one centre: a halo of radius 40, the disc of radius 17 and a ring of
    // radius 34 between their edges.
    AddMirrored(moon, place, vec2(40), Mix(Role::Fog, Colours::white, 0.5f), 0.12f, 0.45f);
    AddMirrored(moon, place, vec2(17), Mix(Role::Fog, Colours::white, 0.72f), 0.38f, 0.3f, GlowShape::Plate);
    AddMirrored(moon, place, vec2(34), Mix(Role::Accent, Colours::white, 0.3f), 0.09f, 0.45f, GlowShape::Ring);
    // The two dark spots lie one unit in front of the disc and within its radius. They are added
    // directly, so the reflected moon has none.
    moon.glows.push_back(Glow::InSky(place + vec3(-5, 3, -1), vec2(4.4f), Role::SkyBottom, 0.05f, GlowShape::Plate));
    moon.glows.push_back(Glow::InSky(place + vec3(6, -5, -1), vec2(3), Role::SkyBottom, 0.05f, GlowShape::Plate));
    moon.glows.push_back(Afterglow(0, 300, 0.22f));
    return moon;
}

/// `t` runs from 0 (left) to 1 (right).
float MilkyWayHeight(float t) { return 26 + 62 * t + 90 * t * t; }

// Builds the milky way from 30 soft clouds and up to 330 stars. The band climbs ever more steeply
// to the right: its height is 26 at t = 0, 79.5 at 0.5 and 178 at 1.
Piece StarrySky() {
    Piece sky{.name = "milky way", .response = {.held = 0.8f}};
    RandomSource random(52);
    // The clouds are about 10 apart and at least 32 in radius, so they melt into one band.
    // Dividing by 29 makes the last one reach t = 1.
    for (int i = 0; i < 30; ++i) {
        const float t = float(i) / 29;
        sky.glows.push_back(Glow::InSky(
            {-150 + 300 * t + random.Between(-10.0f, 10.0f), MilkyWayHeight(t) + random.Between(-6.0f, 6.0f), 538},
            {random.Between(32.0f, 58.0f), random.Between(13.0f, 25.0f)},
            Mix(Role::SkyBottom, Role::Accent, random.Between(0.2f, 0.8f)), 0.13f));
    }
    for (int i = 0; i < 330; ++i) {
        const float t = random.Between(0.0f, 1.0f), size = random.Between(0.0f, 1.0f);
        // The sum of three draws lies between -39 and 39 but is mostly near 0, so the stars are
        // dense along the band and thin out away from it.
        const float spread =
            random.Between(-13.0f, 13.0f) + random.Between(-13.0f, 13.0f) + random.Between(-13.0f, 13.0f);
        // Two of three stars follow the band. The third may be anywhere in the sky and ignores `t`
        // and `spread`.
        const vec3 place = i % 3 ? vec3(-160 + 320 * t, MilkyWayHeight(t) + spread, 538)
                                 : vec3(random.Between(-210.0f, 210.0f), random.Between(6.0f, 166.0f), 538);
        // Drops stars too close to the horizon. This happens at the low left end of the band,
        // where 26 - 39 would give -13.
        if (place.y < 5) continue;
        // The seventh power keeps nearly all stars small: a size of 0.5 gives a radius of about
        // 0.62, 0.9 gives 1.7 and 1 gives 2.9. Stars at a height of 120 or more get no visible
        // reflection.
        AddMirrored(sky, place, vec2(0.6f + 2.3f * std::pow(size, 7.0f)),
                    Mix(Colours::white, Role::Accent, random.Between(0.0f, 1.0f)), random.Between(0.22f, 0.45f),
                    place.y < 120 ? 0.5f : 0);
    }
    return sky;
}

// The tables fill these fields by position. A mesa without the last value has plain sides.
struct Mesa {
    float x, halfWidth, height;
    bool isStepped = false;
};

Piece Mesas(const Layer& layer, float mist, const std::vector<Mesa>& mesas) {
    MeshBuilder builder;
    for (const auto& [x, halfWidth, height, isStepped] : mesas) {
        // The points are shares of the half width and of the height. They go from the right foot
        // over the top to the left foot, and new points must keep that order. A stepped mesa gets
        // a ledge on both sides: with a half width of 40 and a height of 24, {0.7, 0.84} lies 28
        // to the right and about 20 high.
        Outline outline{{0.94f, 0}, {0.78f, 0.42f}};
        if (isStepped) outline.emplace_back(0.7f, 0.84f);
        outline.insert(outline.end(), {{0.42f, 0.86f}, {0.35f, 1.02f}});
        if (isStepped)
            outline.insert(outline.end(), {{-0.47f, 1}, {-0.52f, 0.83f}});
        else
            outline.emplace_back(-0.7f, 1);
        outline.insert(outline.end(), {{-0.8f, 0.8f}, {-0.86f, 0.38f}, {-0.98f, 0}});
        // The half turn would swap left and right; the negative scale swaps them back, so the
        // outline appears as it is written above.
        builder.Add(Shape::Flat(outline), At({x, 0, 0}, {0, 180, 0}, {-halfWidth, height, 1}), 0.5f);
    }
    return FarLayer("mesas", builder, layer, 0.5f, mist);
}

// Builds an arch from a single outline that is stretched into a thick slab.
Piece RockArch(const Spot& spot) {
    Outline outline;
    constexpr int steps = 16;
    const auto around = [](int i) { return glm::radians(180 * float(i) / steps); };
    // The outer curve runs from the right foot to the left one and the inner curve runs back, so
    // together they form one closed loop. With the same direction in both loops the outline would
    // cross itself. The sine terms make the rock uneven; the opening is about 6.2 wide to each
    // side and 8.6 high.
    for (int i = steps; i >= 0; --i)
        outline.emplace_back(-std::cos(around(i)) * (10.5f + 0.7f * std::sin(2.1f * float(i))),
                             std::sin(around(i)) * (13 + 0.6f * std::sin(1.3f * float(i))));
    for (int i = 0; i <= steps; ++i)
        outline.emplace_back(-std::cos(around(i)) * (6.2f + 0.4f * std::sin(1.7f * float(i))),
                             std::sin(around(i)) * 8.6f);
    MeshBuilder arch;
    arch.Add(Shape::Prism(outline, 4.5f, 0.5f), mat4(1),
             [](vec3 place, vec3) { return vec4((1 + 0.05f * place.y) * vec3(1.12f, 1, 0.95f), 0); });
    arch.FlattenBelow(0);
    return {.name = "rock arch",
            .mesh = arch.mesh,
            .look = NearLook(Role::Accent, 0.8f),
            .spots = {spot},
            .reflection = 0.4f};
}

/// Builds stacks of four round stones.
Piece StoneStacks(const std::vector<Spot>& spots) {
    MeshBuilder stones;
    // The height where the next stone rests.
    float foot = 0;
    for (int i = 0; i < 4; ++i) {
        const float step = float(i), radius = 1.5f - 0.32f * step, half = 0.62f - 0.09f * step;
        stones.Add(
            Shape::Icosphere(1, 3),
            At({0.16f * std::sin(2.3f * step), foot + half, 0}, {0, 50 * step, 0}, {radius, half, 0.88f * radius}),
            [](vec3, vec3 normal) { return vec4((1.25f + 0.6f * normal.y) * vec3(1.2f, 1.08f, 0.9f), 0); });
        // Moves up by less than the full height of 2 * half, so each stone sinks a little into the
        // one below. The first has a half height of 0.62, so the second starts at 1.15 instead of
        // 1.24.
        foot += 1.86f * half;
    }
    return {.name = "stone stack",
            .mesh = stones.mesh,
            .look = NearLook(Role::Accent, 0.7f),
            .spots = WithOuterCopies(spots),
            .pulse = Pulse::Stone,
            .reflection = 0.5f};
}

/// Builds clusters of six tilted crystals that glow towards their tips.
Piece Crystals(const std::vector<Spot>& spots) {
    // The profile is 1 high, so the vertical scale used below is the height of a crystal, and
    // `place.y` in `shade` runs from 0 at the foot to 1 at the tip.
    const MeshData spike =
        Shape::Faceted(Shape::Lathe(std::vector<vec2>{{0, 0}, {0.3f, 0}, {0.42f, 0.35f}, {0.3f, 0.74f}, {0, 1}}, 6));
    const auto shade = [](vec3 place, vec3 normal) {
        // Fakes light from the side of -x: faces turned there get 1.25, those turned to +x 0.75.
        const float light = 0.75f + 0.5f * glm::clamp(0.4f - 0.6f * normal.x, 0.0f, 1.0f);
        return vec4(light, light, 1.03f * light, 0.1f + 0.5f * place.y);
    };
    MeshBuilder crystal;
    crystal.Add(spike, At({0, -0.15f, 0}, {0, 0, 4}, {1.2f, 3.3f, 1.2f}), shade);
    const float heights[] = {2.2f, 1.5f, 2, 1.2f, 1.6f};
    for (int i = 0; i < 5; ++i) {
        // Steps of 1.12 radians, about 64 degrees, spread the five side crystals around the middle
        // one. They lean by 31, 38, 24, 31 and 38 degrees.
        const float angle = 1.12f * float(i + 1), lean = 24 + 7 * float((i + 1) % 3);
        const vec2 out(std::cos(angle), std::sin(angle));
        // Moves a crystal along `out` and tips it the same way, so that the cluster opens
        // outwards. All feet start at -0.15, and the flattening below deals with what lies under
        // 0.
        crystal.Add(
            spike,
            At({0.3f * out.x, -0.15f, 0.3f * out.y}, {lean * out.y, 0, -lean * out.x}, {0.95f, heights[i], 0.95f}),
            shade);
    }
    crystal.FlattenBelow(0);
    return {.name = "crystal",
            .mesh = crystal.mesh,
            .look = {.base = Mix(Role::Decor, Role::Accent, 0.38f),
                     .glow = Mix(Role::Accent, Colours::white, 0.1f),
                     .rim = 0.5f},
            .spots = WithOuterCopies(spots),
            .glows = {Glow::Upright({0, 1.4f, 0}, vec2(2.8f), Role::Accent, 0.26f),
                      Glow::Lying({0, 0.04f, 0}, {2.4f, 2.2f}, Role::Accent, 0.25f)},
            .pulse = Pulse::Cube,
            .response = {.beat = 0.6f},
            .reflection = 0.42f};
}

/// Builds hexagonal cracks in the salt on both sides of the road. One copy covers half the scenery. Its origin is at
/// its far end.
Piece SaltCracks() {
    constexpr int rows = 30;
    // The corners of the hexagons point along z. Rows of such hexagons are 1.5 edges apart, and a
    // hexagon is the square root of 3 times its edge wide.
    constexpr float depth = Scenery::period / rows, edge = depth / 1.5f, width = edge * 1.7321f;
    // the shift depends on the place alone, so that neighbouring hexagons still share their corners
    const auto corner = [](float x, float z) {
        // Corners fall on multiples of half an edge and half a width. Rounding to these whole
        // numbers gives the same shift even if two hexagons compute a corner with tiny
        // differences.
        const float row = std::round(z / edge * 2), column = std::round(x / width * 2);
        return vec2(x + 0.7f * std::sin(12.9f * column + 7.1f * row), z + 0.7f * std::sin(7.3f * column + 3.7f * row));
    };
    MeshBuilder cracks;
    for (int row = 0; row < rows / 2; ++row)
        for (int column = -7; column <= 7; ++column) {
            // Every second row is shifted by half a hexagon, as in a honeycomb. Rows go towards
            // -z, away from the origin at the far end.
            const vec2 middle((float(column) + 0.5f * float(row % 2)) * width, -depth * float(row));
            // Draws three of the six sides. The neighbours draw the other three, so no crack is
            // drawn twice.
            for (const float angle : {30.0f, 90.0f, 150.0f}) {
                const vec2 from(std::cos(glm::radians(angle)), std::sin(glm::radians(angle))),
                    to(std::cos(glm::radians(angle + 60)), std::sin(glm::radians(angle + 60)));
                const vec2 a = corner(middle.x + edge * from.x, middle.y + edge * from.y),
                           b = corner(middle.x + edge * to.x, middle.y + edge * to.y);
                if (std::max(std::abs(a.x), std::abs(b.x)) < 9) continue;
                const vec2 line = b - a, place = (a + b) * 0.5f;
                // The matrix on the right acts first: it lays the rectangle flat, then the other
                // one turns it along the crack. The angle is negative because a positive turn
                // about y moves +x towards -z. The height of 0.02 keeps the crack just above the
                // salt.
                cracks.Add(Shape::Flat(Outlines::Rectangle({glm::length(line), 0.13f})),
                           At({place.x, 0.02f, place.y}, {0, -glm::degrees(std::atan2(line.y, line.x)), 0}) *
                               At(vec3(0), {-90, 0, 0}),
                           {1, 1});
            }
        }
    // The copies are 136 apart, which has to match the 15 rows of the mesh. An odd number of rows
    // would break the honeycomb at the joint, so the second copy is shifted by half a width.
    return {.name = "salt cracks",
            .mesh = cracks.mesh,
            .look = {.base = Role::Accent, .glow = Mix(Role::SkyBottom, Role::Accent, 0.55f), .rim = 0, .alpha = 0.42f},
            .spots = {{{0, waterHeight, 118}}, {{width / 2, waterHeight, 254}}}};
}

// Stands an object on the salt, with a turn that depends on x so that equal meshes look different.
Spot On(float x, float z, float size) { return {{x, waterHeight, z}, {0, 9 * x, 0}, vec3(size)}; }

} // namespace

// The mesas come in two layers, and the nearer one has its own smaller set. The arch stands at a
// single spot, while the stacks and crystals also get outer copies in their builders.
Scenery SaltFlats() {
    return {
        .far = {Mesas({418, 0.62f, 12}, 0.25f,
                      {{-140, 40, 24, true},
                       {-70, 17, 12},
                       {-34, 8, 6},
                       {96, 24, 15, true},
                       {150, 22, 26, true},
                       {52, 8, 5},
                       {-262, 46, 22, true},
                       {-372, 30, 14},
                       {254, 34, 17},
                       {390, 50, 24, true}}),
                Mesas({288, 0.46f, 10}, 0.2f, {{-92, 14, 17, true}, {74, 11, 19, true}, {100, 13, 10}}), RingedMoon(),
                StarrySky(), Stars(90, 6, 0.34f, 160), ShootingStars()},
        .near = {SaltCracks(), RockArch({{-40, waterHeight, 142}, {0, 14, 0}, vec3(1.25f)}),
                 StoneStacks({On(-16.5f, 21, 1.25f), On(18, 34, 1.5f), On(-21, 52, 1.7f), On(24, 70, 1.9f),
                              On(15.5f, 8, 0.9f), On(-19, 122, 1.6f), On(20, 150, 1.7f), On(-17, 186, 1.4f),
                              On(22, 204, 1.8f), On(-22, 228, 1.9f)}),
                 Crystals({On(-14.2f, 7, 1), On(14.5f, 22, 1.15f), On(-15, 38, 1.4f), On(19, 50, 1.6f), On(-26, 74, 2),
                           On(16, 92, 1.9f), On(-15.5f, 96, 1.8f), On(27, 26, 1.5f), On(-27, 24, 1.4f),
                           On(18, 124, 1.7f), On(-16, 152, 1.6f), On(17, 176, 1.8f), On(-24, 202, 2),
                           On(15.5f, 226, 1.4f), On(-15, 246, 1.5f)})},
    };
}
