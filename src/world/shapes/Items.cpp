/*
 * Makes the mesh and the look of each item. The two belong together: the second value of a tint in
 * the mesh says how strongly a part shines, and the look says which colour it has when lit and
 * when shining. Mesh picks a builder function for the item and returns what it added, and LookOf
 * picks the colours in a switch of its own. A new item therefore needs a case in both.
 */
#include "world/shapes/Items.h"

#include "world/shapes/MeshBuilder.h"

namespace {

// Items get 0.55 of the fog, so they stay easier to see far away than scenery with the default of
// 1. Neutral light keeps their colours the same in every scheme.
Look Lit(vec3 base, vec3 glow, float rim, float shine = 0) {
    return {.base = base, .glow = glow, .rim = rim, .shine = shine, .fog = 0.55f, .hasNeutralLight = true};
}

/// Adds a star. Edges run from its centre to every corner, so that some of its faces always shine.
void AddStar(MeshBuilder& builder) {
    MeshData star;
    for (const vec2& corner : Outlines::Star(0.64f, 0.52f)) star.vertices.push_back({vec3(corner, 0), {}, {}});
    // Must be counted before the two middles are added, because they then get the indices
    // `corners` and `corners + 1`.
    const auto corners = uint32_t(star.vertices.size());
    for (uint32_t i = 0; i < corners; ++i) {
        // The last corner connects to the first. With 10 corners, i = 9 gives the triangles 9, 0,
        // 10 and 0, 9, 11. The back one has its corners in reverse, so that it faces the other
        // way.
        const uint32_t next = (i + 1) % corners;
        star.triangles.insert(star.triangles.end(), {i, next, corners, next, i, corners + 1});
    }
    // The front middle has to come first, to match the indices above.
    for (const float middle : {0.26f, -0.26f}) star.vertices.push_back({{0, 0, middle}, {}, {}});
    // The vertices have empty normals so far. Faceted has to run before Add, which normalises
    // them.
    builder.Add(Shape::Faceted(star), mat4(1), {1, 0.6f});
}

/// Adds a flag. The foot of its pole is at y 0.
void AddFlag(MeshBuilder& builder) {
    builder.Add(Shape::Cylinder(0.06f, 0.06f, 2.7f, 8), At({-0.55f, 1.35f, 0}), {1, 0.6f});
    builder.Add(Shape::Prism({{0, 0}, {0, -1.05f}, {1.7f, -0.5f}}, 0.1f, 0.03f), At({-0.5f, 2.65f, 0}), {1, 0.75f});
}

/// Adds two arrows that point down at the block.
void AddArrows(MeshBuilder& builder) {
    // The notch at y -0.28 makes each arrow a chevron. The upper one is 0.75 higher, so its point
    // reaches down between the arms of the lower one.
    const Outline arrow{{-0.85f, 0.42f}, {-0.85f, 0.02f}, {0, -0.68f}, {0.85f, 0.02f}, {0.85f, 0.42f}, {0, -0.28f}};
    builder.Add(Shape::Prism(arrow, 0.22f, 0.05f), At({0, 0.75f, 0}), {vec3(0.7f, 0.84f, 1), 0.85f});
    builder.Add(Shape::Prism(arrow, 0.22f, 0.05f), At({0, 0, 0}), {1, 0.85f});
}

void AddCrown(MeshBuilder& builder) {
    builder.Add(Shape::Prism({{-0.4f, -0.42f},
                              {0.4f, -0.42f},
                              {0.56f, 0.26f},
                              {0.24f, -0.02f},
                              {0, 0.44f},
                              {-0.24f, -0.02f},
                              {-0.56f, 0.26f}},
                             0.16f, 0.06f),
                mat4(1), {1, 0.75f});
    builder.Add(Shape::RoundedBox({1, 0.16f, 0.34f}, 0.06f, 1), At({0, -0.42f, 0}), {vec3(1, 0.86f, 0.7f), 0.7f});
    // The balls are slightly above the points of the outline, 0.34 against 0.26 at the sides, so
    // they must move with it.
    for (const vec3& tip : {vec3(-0.58f, 0.34f, 0), vec3(0, 0.54f, 0), vec3(0.58f, 0.34f, 0)})
        builder.Add(Shape::Sphere(0.1f, 8, 6), At(tip), {1, 0.95f});
}

void AddCup(MeshBuilder& builder) {
    // Pairs of radius and height, from the middle of the foot up the outside to the rim at 0.52,
    // then back to the axis at 0.3. This last step makes the bowl hollow.
    const std::vector<vec2> profile{{0, -0.56f},    {0.32f, -0.56f}, {0.3f, -0.44f}, {0.09f, -0.34f}, {0.09f, -0.14f},
                                    {0.3f, -0.02f}, {0.42f, 0.26f},  {0.46f, 0.52f}, {0.38f, 0.52f},  {0, 0.3f}};
    builder.Add(Shape::Lathe(profile, 16), mat4(1), {1, 0.72f});
    for (const float side : {-1.0f, 1.0f})
        builder.Add(Shape::Ring(0.18f, 0.055f, 6, 16), At({side * 0.48f, 0.24f, 0}), {vec3(1, 0.9f, 0.75f), 0.7f});
}

/// Adds the snow on the upper points of a star.
void AddSnow(MeshBuilder& builder) {
    // Each heap holds x, y, half its width and half its height, used to scale a ball of radius 1.
    for (const vec4& heap :
         {vec4(0, 0.5f, 0.2f, 0.17f), vec4(-0.45f, 0.21f, 0.2f, 0.1f), vec4(0.45f, 0.21f, 0.2f, 0.1f)})
        builder.Add(Shape::Sphere(1, 10, 8), At({heap.x, heap.y, 0}, vec3(0), {heap.z, heap.w, 0.2f}), {1, 0.7f});
}

} // namespace

MeshData Items::Mesh(Item item) {
    MeshBuilder builder;
    switch (item) {
    case Item::Star: AddStar(builder); break;
    case Item::Crown: AddCrown(builder); break;
    case Item::Cup: AddCup(builder); break;
    case Item::SnowCap: AddSnow(builder); break;
    case Item::Diamond:
        builder.Add(Shape::Octahedron(0.42f), At(vec3(0), vec3(0), {0.8f, 1.15f, 0.8f}), {1, 0.45f});
        break;
    case Item::HighPoint: AddFlag(builder); break;
    case Item::RoundPoint: builder.Add(Shape::Ring(1.05f, 0.11f, 8, 40), mat4(1), {1, 1}); break;
    case Item::GuideArrow: AddArrows(builder); break;
    case Item::SideArrow:
        builder.Add(Shape::Prism({{0, -0.5f}, {0.6f, 0}, {0, 0.5f}}, 0.12f, 0.03f), mat4(1), {1, 1});
        break;
    }
    // An item without a case gets an empty mesh.
    return builder.mesh;
}

Look Items::LookOf(Item item) {
    using namespace Colours;
    switch (item) {
    case Item::Star:
    case Item::Crown:
    case Item::Cup: return Lit(gold, glm::mix(gold, white, 0.12f), 0.5f, 0.6f);
    case Item::SnowCap: return Lit(white, white, 0.3f);
    case Item::Diamond: return Lit(diamond, glm::mix(diamond, white, 0.4f), 0.8f, 0.8f);
    case Item::HighPoint: return Lit(highPoint, Rgb(0x8DF5CB), 0.25f);
    case Item::RoundPoint:
    case Item::SideArrow: return Lit(roundPoint, roundPoint, 0);
    case Item::GuideArrow: return Lit(white, Rgb(0xCFF4FF), 0.25f);
    }
    // An item without a case would get the default look, which is black.
    return {};
}
