/*
 * Builds the scenery that several worlds share: distant hills with mist, lights in the sky,
 * fireflies and spare copies for wide screens. AddRidge samples a Ridge into a strip inside a
 * MeshBuilder, and FarLayer turns the finished mesh into a Piece. The sky pieces have no mesh,
 * only glows repeated at their spots; their z puts the clouds (458) before the afterglow (488) and
 * the stars (538).
 */
#include "world/shapes/SceneryParts.h"

#include "engine/base/Random.h"
#include "world/shapes/Curve.h"

namespace SceneryParts {

float Ridge::HeightAt(float t) const {
    // Appends the heights in reverse without repeating the last one, so {1, 4, 2} becomes {1, 4,
    // 2, 4, 1}. One pass covers t from 0 to 2: t = 1 lands in the middle, and t = 2 wraps to the
    // start, which equals the end, so the hills join without a step. `heights` must not be empty.
    std::vector<float> upAndDown = heights;
    upAndDown.insert(upAndDown.end(), heights.rbegin() + 1, heights.rend());
    return std::max(0.0f, SmoothCurve(std::span<const float>(upAndDown), std::fmod(t, 2.0f) / 2));
}

void AddRidge(MeshBuilder& builder, const Ridge& ridge, int steps) {
    std::vector<vec3> crest, foot;
    const int last = Ridge::copies * steps;
    for (int i = 0; i <= last; ++i) {
        // always from left to right, so that the hills face the player
        const float t = float(ridge.from < ridge.to ? i : last - i) / float(steps);
        crest.push_back(ridge.Crest(t));
        foot.emplace_back(crest.back().x, 0, 0);
    }
    builder.Add(Shape::Ribbon(crest, foot));
}

Piece FarLayer(std::string_view name, MeshBuilder builder, const Layer& layer, float reflection, float mist) {
    builder.FlattenBelow(0);
    for (auto& vertex : builder.mesh.vertices) {
        // With mist 0.9 and mistHeight 10, a vertex at y = 5 has depth 0.5 and gets 0.9 * 0.5^1.4,
        // about 0.34. From y = 10 upwards there is no mist. A higher w that is already set stays.
        const float depth = glm::clamp(1 - vertex.place.y / layer.mistHeight, 0.0f, 1.0f);
        vertex.colour.w = std::max(vertex.colour.w, mist * std::pow(depth, 1.4f));
    }
    const Paint colour = Mix(Role::Decor, Role::Fog, layer.haze);
    return {.name = name,
            .mesh = builder.mesh,
            .look = {.base = colour, .glow = Mix(Role::Fog, colour, 0.12f), .rim = 0, .fog = 0},
            .spots = {{{0, waterHeight, layer.distance}}},
            .reflection = reflection};
}

std::vector<Spot> WithOuterCopies(std::vector<Spot> spots) {
    constexpr float nearest = -18, half = Scenery::period / 2;
    // `count` is read once, because the loop appends to the vector it reads. Each spot is copied
    // before push_back, which may move the elements.
    for (size_t i = 0, count = spots.size(); i < count; ++i) {
        Spot spot = spots[i];
        // neighbours move equally far, so that groups stay together
        const float further = 36 + 13 * float(int(spot.place.z + 20) / 34 % 3);
        spot.place.x += std::copysign(further, spot.place.x);
        // Shifts by half a period in the direction that stays between -18 and 254: z = 50 goes to
        // 186, z = 150 to 14.
        spot.place.z += spot.place.z + half < nearest + Scenery::period ? half : -half;
        spot.turn.y += 130;
        spots.push_back(spot);
    }
    return spots;
}

Piece Clouds(std::vector<Cloud> clouds, float alpha, const Paint& light) {
    Piece piece{.name = "clouds",
                .spots = {},
                .glows = {Glow::InSky(vec3(0), vec2(1.4f, 2.4f), light, alpha),
                          Glow::InSky({0.3f, 0.6f, 0}, vec2(0.8f, 1.6f), light, alpha)},
                .pulse = Pulse::Cloud,
                .isExtra = true};
    for (const float offset : {0.0f, -380.0f, 380.0f})
        for (const Cloud& cloud : clouds) {
            const float turn = piece.spots.size() % 2 ? 180 : 0;
            piece.spots.push_back(
                {{cloud.x + offset, cloud.height, 458}, {0, 0, turn}, {cloud.width, cloud.thickness, 1}});
        }
    return piece;
}

Glow Afterglow(float x, float width, float strength) {
    return Glow::InSky({x, 14, 488}, {width, 27}, Role::Fog, strength);
}

Piece Stars(int count, float lowest, float strength, float band) {
    // The stars span 430 units, the same as the distance between the spots, so the three copies
    // join without a gap.
    Piece piece{.name = "stars", .spots = {{vec3(0)}, {{-430, 0, 0}}, {{430, 0, 0}}}, .response = {.held = 1.2f}};
    RandomSource random{uint64_t(count)};
    for (int i = 0; i < count; ++i) {
        const vec3 place(random.Between(-215.0f, 215.0f), lowest + random.Between(0.0f, band), 538);
        // The cube keeps most stars small: 0.5 gives a size of 0.55, while the largest reach 1.6.
        const float size = random.Between(0.0f, 1.0f);
        piece.glows.push_back(Glow::InSky(place, vec2(0.4f + 1.2f * size * size * size),
                                          Mix(Colours::white, Role::SkyBottom, random.Between(0.0f, 0.4f)),
                                          strength * random.Between(0.3f, 1.0f)));
    }
    return piece;
}

Piece ShootingStars() {
    Piece stars{.name = "shooting star",
                .spots = {{{-62, 118, 538}}, {{30, 132, 538}, vec3(0), vec3(0.67f)}},
                .motion = MotionKind::Shoot};
    stars.glows.push_back({vec3(0), {30, -12.6f, 0}, {0.38f, 0.9f, 0}, Colours::white, 0.22f, GlowShape::Disc, 0});
    stars.glows.push_back(Glow::InSky({24, -10, 0}, vec2(2.2f), Colours::white, 0.36f));
    return stars;
}

Piece Fireflies() {
    Piece flies{.name = "firefly",
                .spots = {},
                .glows = {Glow::Upright(vec3(0), vec2(3.2f), Role::Accent, 0.35f),
                          Glow::Upright(vec3(0), vec2(1), Colours::white)},
                .motion = MotionKind::Drift,
                .response = {.held = 0.8f}};
    RandomSource random(46);
    for (int i = 0; i < 110; ++i) {
        // Squaring `up` crowds the flies near the water: 0.5 gives only 2 of the 8 units.
        const float up = random.Between(0.0f, 1.0f), x = random.Between(11.5f, 25.5f);
        flies.spots.push_back({{i % 2 ? x : -x, waterHeight + 0.8f + 8 * up * up, random.Between(-18.0f, 254.0f)},
                               vec3(0),
                               vec3(random.Between(0.2f, 0.4f))});
    }
    return flies;
}

Look NearLook(const Paint& glow, float rim, float fog) {
    return {.base = Role::Decor, .glow = glow, .rim = rim, .fog = fog};
}

} // namespace SceneryParts
