/*
 * Turns the name of a pile into one mesh. The name picks a row of a table, and each entry in that
 * row adds a diamond or a coin, scaled, turned and moved, to a MeshBuilder shared by the whole
 * pile. Colour and glow are baked into the mesh here, either from the normals or as a fixed tint.
 */
#include "world/shapes/Treasures.h"

#include "world/shapes/Look.h"
#include "world/shapes/MeshBuilder.h"

#include <algorithm>

namespace {

/// Adds a diamond whose facets all catch the light differently.
void AddDiamond(MeshBuilder& builder, const mat4& place) {
    // Runs from the bottom tip to the flat top, as Lathe needs. Both ends have x = 0, which closes
    // the shape.
    constexpr vec2 profile[] = {{0, -0.5f}, {0.52f, 0.16f}, {0.5f, 0.22f}, {0.3f, 0.4f}, {0, 0.4f}};
    const vec3 deep = Rgb(0x7C63EA), bright = Rgb(0xFAF7FF);
    builder.Add(Shape::Faceted(Shape::Lathe(profile, 8)), place, [=](vec3, vec3 normal) {
        // Maps the facet's direction to 0 to 1. Facing the light gives 1 and a glow of 0.9, facing
        // away gives 0, the deep colour and a glow of 0.5.
        const float turned = 0.5f + 0.5f * glm::dot(normal, glm::normalize(vec3(-0.5f, 0.75f, -0.45f)));
        const float fire = std::abs(std::sin(7 * normal.x + 4 * normal.y)); // how much the facet sparkles, 0 to 1
        return vec4(glm::mix(deep, bright, std::pow(turned, 1.3f) * (0.4f + 0.6f * fire)), 0.5f + 0.4f * turned);
    });
}

// The factor 0.0625 is 1 / 16, so x stays between -size and size. At i = 0, y is 5 / 16 of the
// size (the notch), and at i = 13 it is -17 / 16 (the tip).
Outline Heart(float size) {
    Outline outline;
    for (int i = 0; i < 26; ++i) {
        const float t = 2 * glm::pi<float>() * float(i) / 26, s = std::sin(t);
        outline.emplace_back(size * 0.0625f * 16 * s * s * s,
                             size * 0.0625f *
                                 (13 * std::cos(t) - 5 * std::cos(2 * t) - 2 * std::cos(3 * t) - std::cos(4 * t)));
    }
    std::ranges::reverse(outline); // outlines are anticlockwise
    return outline;
}

/// Adds a gold coin with a heart on each side. It faces z.
void AddCoin(MeshBuilder& builder, const mat4& place) {
    const vec3 gold = Colours::gold;
    builder.Add(Shape::Cylinder(0.5f, 0.5f, 0.15f, 36), place * At(vec3(0), {90, 0, 0}),
                [=](vec3, vec3 normal) { return vec4(gold * (0.74f + 0.2f * normal.y), 0.25f); });
    for (const float side : {0.0f, 180.0f}) {
        const mat4 face = place * At(vec3(0), {0, side, 0});
        // The cylinder ends at 0.15 / 2 = 0.075, so the disc at 0.077 and the rim at 0.08 lie just
        // in front of it and stay visible.
        builder.Add(Shape::Frame(Outlines::Circle(0.5f, 36), Outlines::Circle(0.41f, 36)), face * At({0, 0, 0.08f}),
                    {Rgb(0xFFE48A), 0.6f});
        builder.Add(Shape::Flat(Outlines::Circle(0.41f, 30)), face * At({0, 0, 0.077f}), {Rgb(0xF2B93A), 0.5f});
        builder.Add(Shape::Prism(Heart(0.25f), 0.03f, 0.012f, 1), face * At({0, -0.01f, 0.09f}),
                    {Rgb(0xFFF3C8), 0.75f});
    }
}

struct Placed {
    vec3 place, turn;
    float size;
};

const std::vector<Placed> diamondPiles[] = {
    {{{0, 0, 0}, {-14, 0, -10}, 1.5f}},
    {{{0.02f, 0.26f, 0.1f}, {-12, 10, -8}, 1.15f},
     {{-0.5f, -0.26f, -0.2f}, {-16, 40, 24}, 0.95f},
     {{0.5f, -0.3f, -0.25f}, {-14, 70, -26}, 1}},
    {{{0, 0.5f, 0.2f}, {-12, 16, 6}, 1.05f},
     {{-0.46f, 0.02f, 0.1f}, {-14, 60, 22}, 0.92f},
     {{0.46f, 0.04f, 0.1f}, {-16, 20, -20}, 0.95f},
     {{0.02f, -0.2f, -0.3f}, {-18, 34, -4}, 0.95f},
     {{-0.74f, -0.48f, -0.2f}, {-16, 10, 34}, 0.8f},
     {{0.76f, -0.46f, -0.2f}, {-14, 50, -32}, 0.82f},
     {{-0.3f, -0.6f, -0.5f}, {-20, 80, 12}, 0.7f},
     {{0.34f, -0.6f, -0.5f}, {-18, 5, -16}, 0.72f}},
};
const std::vector<Placed> coinPiles[] = {
    {{{-0.2f, 0.06f, 0.2f}, {0, -24, 8}, 1.3f}, {{0.36f, -0.14f, -0.2f}, {0, 20, -10}, 1.2f}},
    {{{0, 0.3f, 0.2f}, {0, 10, 0}, 1.1f},
     {{-0.5f, -0.1f, 0}, {0, -30, 12}, 1.05f},
     {{0.5f, -0.08f, 0}, {0, 30, -12}, 1.05f},
     {{0.02f, -0.36f, -0.4f}, {-12, 4, 4}, 1.1f}},
    {{{0, 0.58f, 0.4f}, {0, 6, 0}, 0.95f},
     {{-0.46f, 0.28f, 0.3f}, {0, -26, 10}, 0.95f},
     {{0.46f, 0.3f, 0.3f}, {0, 26, -10}, 0.95f},
     {{0, 0.02f, 0}, {-6, -8, 3}, 1},
     {{-0.7f, -0.24f, 0}, {0, -34, 18}, 0.9f},
     {{0.7f, -0.22f, 0}, {0, 34, -18}, 0.9f},
     {{-0.3f, -0.46f, -0.4f}, {-14, -12, 8}, 0.95f},
     {{0.34f, -0.48f, -0.4f}, {-14, 14, -8}, 0.95f}},
};

} // namespace

// Any other ending gives the small pile, and any name that doesn't start with "coin" gives
// diamonds. "coins-large" picks coinPiles[2], which has eight coins.
MeshData Treasures::Mesh(std::string_view name) {
    MeshBuilder builder;
    const size_t pile = name.ends_with("-large") ? 2 : name.ends_with("-medium") ? 1 : 0;
    const bool isCoin = name.starts_with("coin");
    for (const Placed& one : (isCoin ? coinPiles : diamondPiles)[pile])
        (isCoin ? AddCoin : AddDiamond)(builder, At(one.place, one.turn, vec3(one.size * (isCoin ? 0.9f : 0.72f))));
    return builder.mesh;
}
