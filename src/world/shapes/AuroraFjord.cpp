/*
 * Builds the scenery of a fjord: mountains under northern lights in the distance, and icebergs,
 * floes and snowflakes near the road. The helpers each return a Piece, which joins a mesh or a set
 * of glows with the spots where it appears, and AuroraFjord sorts these into far and near. The
 * shapes are computed, from sine waves or from random sources that start with a constant, so the
 * look is changed through the numbers here.
 */
#include "engine/base/Random.h"
#include "world/shapes/SceneryParts.h"

using namespace SceneryParts;

namespace {

struct Peak {
    float x, height, halfWidth;
};

/// A row of peaks. `from` and `to` are its ends along x.
struct Range {
    float from, to;
    std::vector<Peak> peaks; ///< `x` is the distance from the middle of the road

    /// Returns the height of the mountains at x. Beyond `to`, which is visible only on wide screens, they are mirrored.
    float HeightAt(float x) const {
        // Peaks are given by their distance from the road, so `side` makes x positive for ranges
        // on the left as well.
        const float side = from < to ? 1 : -1;
        // With `to` at 210, an x of 220 is treated as 200.
        if (side * x > side * to) x = 2 * to - x;
        const float edge = std::abs(x - from);
        // Low hills climb to 7.2 over the first 30 units and fill the gaps between the peaks.
        float height = 7.2f * std::min(1.0f, edge / 30);
        // A peak is a triangle, and the highest one at x wins. In the range from 10 to 210, x = 20
        // is 6 away from the peak at 26, which gives 21 * (1 - 6 / 36) = 17.5. Farther away than
        // its halfWidth, a peak is negative and loses to the hills.
        for (const Peak& peak : peaks)
            height = std::max(height, peak.height * (1 - std::abs(side * x - peak.x) / peak.halfWidth));
        // Over the first 18 units everything is pulled down, so the range starts at height 0. The
        // 17.5 at x = 20 becomes 17.5 * 10 / 18 = 9.7.
        return height * std::min(1.0f, edge / 18);
    }
};

/// Builds jagged mountains whose snow ends in a zigzag.
Piece Mountains(const Layer& layer, float snowLine, const std::vector<Range>& ranges) {
    constexpr int steps = 144;
    MeshBuilder mountains;
    for (const Range& range : ranges) {
        std::vector<vec3> crest, foot, snow;
        for (int i = 0; i <= steps; ++i) {
            // The second half of the steps covers the mirrored part, so a range from 10 to 210 is
            // built from 10 to 410. A range that runs to the left is counted backwards: x then
            // grows in both cases, and the ribbons of both sides have their points in the same
            // order.
            const float t = float(range.from < range.to ? i : steps - i) / steps,
                        x = glm::mix(range.from, 2 * range.to - range.from, t);
            const float height = range.HeightAt(x), above = std::max(0.0f, height - snowLine);
            crest.emplace_back(x, height, 0);
            foot.emplace_back(x, 0, 0);
            // Snow hangs down from the crest by 30 to 64 percent of the height above the snow
            // line, plus 0.3, and the sine makes this jump from point to point. At height 47 with
            // the line at 25, it ends between 6.9 and 14.4 below the crest. Under the line its
            // edge is the crest itself, so nothing of it shows.
            snow.emplace_back(
                x, height - above * (0.3f + 0.34f * std::abs(std::sin(2.4f * float(i)))) - (above > 0 ? 0.3f : 0), 0);
        }
        mountains.Add(Shape::Ribbon(crest, foot));
        // The shift along z keeps the snow off the plane of the rock, where the two would flicker.
        mountains.Add(Shape::Ribbon(crest, snow), At({0, 0, -0.4f}), {vec3(1.22f, 1.22f, 1.18f), 0.86f});
    }
    return FarLayer("mountains", mountains, layer, 0.3f);
}

/// A curtain of northern lights between `from` and `to`. `wave` is how far its foot curves up and down, and `reach`
/// how high its light goes.
struct Curtain {
    float from, to, height, wave, reach, strength, phase;

    // Apart from the wave, the right end lies 26 higher than the left one. `phase` moves the
    // starting point on the waves, so curtains with different phases do not look like copies.
    vec2 FootAt(float t) const {
        return {glm::mix(from, to, t) + 12 * std::sin(9 * t + phase),
                height + 26 * t + wave * std::sin(5.2f * t + phase)};
    }
    /// Returns the brightness at a point from 0 (left end) to 1 (right end). Some rays are brighter than others, and
    /// both ends fade out.
    float LightAt(float t) const {
        // Narrow rays are multiplied by a slower change between 0.2 and 1. The result lies between
        // 0 and 1, so the curtain keeps at least 52 percent of the brightness that the arch below
        // gives it.
        const float ray =
            (0.5f + 0.5f * std::sin(46 * t + 2 * std::sin(9 * t + phase))) * (0.6f + 0.4f * std::sin(17 * t + phase));
        return std::sin(3.1416f * t) * (0.52f + 0.48f * ray);
    }
};

/// Builds a curtain of light from upright strips, in one colour at the foot and another above, with a fainter
/// reflection in the water.
Piece NorthernLight(const Curtain& curtain) {
    constexpr int strips = 60;
    const Paint low = Mix(Role::Accent, Colours::white, 0.1f), high = Mix(Role::Accent, Role::AccentHigh, 0.6f);
    Piece light{.name = "curtain",
                .spots = {{vec3(0)}, {{-400, 0, 0}}, {{400, 0, 0}}},
                .motion = MotionKind::Wander,
                .response = {.beat = 0.15f, .held = 0.15f, .tone = 0.8f}};
    for (int i = 0; i < strips; ++i) {
        // Neighbouring strips compute their common edge from the same number, so foot and
        // brightness meet there without a step.
        const float left = float(i) / strips, right = float(i + 1) / strips;
        const vec2 from = curtain.FootAt(left), to = curtain.FootAt(right), middle = (from + to) * 0.5f,
                   half = (to - from) * 0.5f;
        const vec2 ends(curtain.LightAt(left), curtain.LightAt(right));
        // For a reach of 60 this gives 33 at a dark strip and up to 69 at the brightest.
        const float reach = curtain.reach * (0.55f + 0.6f * (ends.x + ends.y) / 2); // bright rays reach higher
        // `below` and `above` are distances from the foot. For 11 and 30, half the height is 20.5
        // and the centre lies 9.5 above the foot, so the strip covers -11 to 30.
        const auto add = [&](float below, float above, const Paint& colour, float strength) {
            const float up = (below + above) / 2, centre = middle.y + (above - below) / 2,
                        brightness = curtain.strength * strength;
            light.glows.push_back(
                {{middle.x, centre, 494}, {half, 0}, {0, up, 0}, colour, brightness, GlowShape::Curtain, 0, ends});
            // The negative factors turn the reflection upside down, together with the slope of its
            // foot, and stretch it by a quarter.
            light.glows.push_back({{middle.x, 2 * waterHeight - 1.25f * centre, 494},
                                   {half.x, -1.25f * half.y, 0},
                                   {0, -1.25f * up, 0},
                                   colour,
                                   0.34f * brightness,
                                   GlowShape::Curtain,
                                   0,
                                   ends});
        };
        // The two colours overlap just above the foot. The second one reaches more than twice as
        // high but is fainter, so the first fades into it.
        add(11, 0.5f * reach, low, 0.85f);
        add(0, 1.2f * reach, high, 0.45f);
    }
    return light;
}

const Paint ice = Mix(Mix(Role::Decor, Role::Fog, 0.45f), Colours::white, 0.26f);

Look IceLook() { return {.base = ice, .glow = Mix(Role::Fog, Role::SkyBottom, 0.2f), .rim = 0.5f}; }

// Shades by direction alone: a face that points up gets 1.41, one to the right 1.08 and one to the
// left 0.64.
vec4 IceShade(vec3, vec3 normal) {
    return vec4(vec3(0.86f + 0.55f * std::max(0.0f, normal.y) + 0.22f * normal.x), 0.06f);
}

/// Builds icebergs with seven sides and irregular corners. `shift` varies their shape.
Piece Icebergs(float shift, const std::vector<Spot>& spots) {
    // The outline runs from the middle of the foot to the middle of the top. Vertices at height 0
    // are later moved only sideways, so the foot stays level on the water.
    MeshData block = Shape::Lathe(std::vector<vec2>{{0, 0}, {1, 0}, {0.68f, 0.5f}, {0.35f, 1}, {0, 1}}, 7);
    for (auto& vertex : block.vertices) {
        // vertices at the same place must move together, so the offset depends on the place alone
        const vec3 place = vertex.place * 5.0f;
        const vec3 offset(std::sin(3 * place.z + place.y + shift), std::sin(2 * place.x + 3 * place.z + shift),
                          std::sin(3 * place.x - place.y + shift));
        if (vertex.place.y > 0.9f) // the narrow top would fold over itself, so it only tilts
            vertex.place.y += 0.5f * vertex.place.x;
        else
            vertex.place += offset * vec3(0.16f, vertex.place.y > 0.1f ? 0.17f : 0, 0.16f);
    }
    MeshBuilder iceberg;
    // IceShade works from the normals, so the facets are made after the vertices have moved.
    iceberg.Add(Shape::Faceted(block), At(vec3(0), vec3(0), {3, 3.4f, 2.4f}), IceShade);
    iceberg.FlattenBelow(0);
    return {.name = "iceberg",
            .mesh = iceberg.mesh,
            .look = IceLook(),
            .spots = WithOuterCopies(spots),
            .pulse = Pulse::Ship,
            .reflection = 0.24f};
}

Piece Floes() {
    MeshBuilder floe;
    // Raised by half its thickness of 0.27, so that the underside is at height 0.
    floe.Add(Shape::Cylinder(1, 0.94f, 0.27f, 6), At({0, 0.135f, 0}, vec3(0), {1.25f, 1, 0.85f}), IceShade);
    Piece piece{.name = "floe",
                .mesh = floe.mesh,
                .look = IceLook(),
                .spots = {},
                .pulse = Pulse::Stone,
                .motion = MotionKind::Rock,
                .reflection = 0.24f};
    // The start value is constant, but each floe takes several numbers in turn. One more or one
    // fewer draw changes all floes after it.
    RandomSource random(44);
    for (int i = 0; i < 94; ++i) {
        // A floe reaches at most 1.25 * size from its centre, so with 1.3 * size added it stays
        // more than 11.2 away from the middle of the road. The product of two random numbers makes
        // small distances more common than large ones.
        const float size = random.Between(0.8f, 2.5f),
                    x = 11.2f + 1.3f * size + random.Between(0.0f, 1.0f) * random.Between(4.0f, 30.0f);
        // Odd floes go to the right and even ones to the left, spread evenly along z from -17 to
        // about 251.
        piece.spots.push_back({{i % 2 ? x : -x, waterHeight, -17 + 2.88f * float(i)},
                               {0, random.Between(0.0f, 360.0f), 0},
                               {size, 1, size}});
    }
    return piece;
}

Piece Snowflakes() {
    Piece flakes{.name = "snowflake",
                 .spots = {},
                 .glows = {Glow::Upright(vec3(0), vec2(1), Colours::white, 0.55f)},
                 .motion = MotionKind::Drift};
    // The flakes fill a box around the road, about as long as the row of floes.
    RandomSource random(60);
    for (int i = 0; i < 120; ++i)
        flakes.spots.push_back(
            {{random.Between(-30.0f, 30.0f), random.Between(-1.0f, 15.0f), random.Between(-18.0f, 254.0f)},
             vec3(0),
             vec3(random.Between(0.1f, 0.2f))});
    return flakes;
}

// Puts the origin of a piece at the water's surface, which suits the icebergs because their foot
// is at height 0.
Spot On(float x, float z, float size, float turn) { return {{x, waterHeight, z}, {0, turn, 0}, vec3(size)}; }

} // namespace

// Each mountain layer has one range on either side. As a range sinks to 0 at its inner end, the
// view along the road stays open: from -18 to 10 in the first layer and from -46 to 50 in the
// second. The two sets of icebergs differ in `shift`, which gives two shapes for the cost of two
// meshes.
Scenery AuroraFjord() {
    return {
        .far = {Mountains({418, 0.62f, 24}, 25,
                          {{10,
                            210,
                            {{26, 21, 36},
                             {61, 47, 27},
                             {96, 43, 29},
                             {128, 60, 35},
                             {154, 56, 25},
                             {179, 61, 34},
                             {206, 59, 29}}},
                           {-18,
                            -218,
                            {{34, 20, 37},
                             {74, 39, 30},
                             {105, 44, 26},
                             {127, 50, 38},
                             {159, 37, 31},
                             {188, 40, 36},
                             {219, 40, 38}}}}),
                Mountains({288, 0.34f, 18}, 17,
                          {{-46,
                            -176,
                            {{56, 16, 23},
                             {80, 25, 20},
                             {103, 42, 24},
                             {118, 27, 17},
                             {141, 43, 26},
                             {159, 26, 22},
                             {178, 45, 20}}},
                           {50,
                            180,
                            {{60, 15, 26},
                             {82, 36, 19},
                             {101, 34, 22},
                             {124, 24, 22},
                             {139, 38, 22},
                             {158, 30, 26},
                             {185, 26, 18}}}}),
                NorthernLight({-210, 120, 46, 12, 66, 1.1f, 1}),
                NorthernLight({-60, 215, 62, 10, 60, 0.4f, 3}),
                NorthernLight({-170, 70, 92, 9, 50, 0.3f, 5}),
                {.name = "glow at the horizon", .glows = {Afterglow(0, 200, 0.16f)}, .response = {.beat = 0.6f}},
                Stars(150, 40, 0.36f, 140)},
        .near = {Icebergs(0, {On(-23, 42, 1.5f, 50), On(-38, 90, 2.9f, 200), On(-20, 118, 1.7f, 290),
                              On(-17.5f, 14, 0.8f, 10), On(30, 150, 2.4f, 80), On(-21, 196, 1.5f, 150),
                              On(22, 222, 1.6f, 260)}),
                 Icebergs(2, {On(27, 58, 2, 120), On(39, 116, 3.6f, 330), On(19, 22, 0.95f, 70), On(21, 92, 1.3f, 220),
                              On(-34, 158, 2.8f, 20), On(24, 186, 1.8f, 310), On(-30, 232, 2.5f, 100)}),
                 Floes(), Snowflakes()},
    };
}
