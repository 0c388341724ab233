/*
 * Builds glows from a few triangles each and adds them to a draw list with the one material from
 * Light. Shape turns coordinates from -1 to 1 into corners. Their uv sets how the light falls off,
 * from 0 where it is bright to 1 where it has faded, and the colour's fourth part carries the fog.
 */
#include "engine/render/Glows.h"

const Material& Glows::Light() {
    static const Material light = [] {
        Material material("glow");
        material.blend = Material::Add;
        material.order = Material::Glow;
        return material;
    }();
    return light;
}

namespace {

struct Shape {
    vec3 middle, right, up;
    vec4 colour;
    // Strength dims the colour but not the fourth part, so a corner with strength 0 still has the
    // full fog value.
    Corner At(float x, float y, vec2 uv, float strength = 1) const {
        return {middle + right * x + up * y, vec4(uv, 0, 1), vec4(vec3(colour) * strength, colour.w)};
    }
};

void AddQuad(DrawList& list, std::array<Corner, 4> corners) { list.AddQuads(Glows::Light(), nullptr, corners); }

/// Connects rows of corners with quads. Each row has `wide` corners. `joined` lists the columns that are connected to
/// the next column.
void AddRows(DrawList& list, std::span<const Corner> corners, uint32_t wide, std::initializer_list<uint32_t> joined) {
    static std::vector<uint32_t> triangles;
    triangles.reserve(1024);
    triangles.clear();
    // Starts at the second row and looks back one row. With wide = 3, row = 3 and i = 0, it adds
    // the triangles 3, 4, 1 and 3, 1, 0.
    for (uint32_t row = wide; row < corners.size(); row += wide)
        for (uint32_t i : joined)
            for (uint32_t number :
                 {row + i, row + i + 1, row + i + 1 - wide, row + i, row + i + 1 - wide, row + i - wide})
                triangles.push_back(number);
    list.Add(Glows::Light(), nullptr, corners, triangles);
}

} // namespace

void Glows::Disc(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog) {
    Shape shape{middle, right, up, vec4(colour, fog)};
    constexpr float s = 0.94f; // the outer rim is too faint to see
    AddQuad(list,
            {shape.At(-s, -s, {-s, -s}), shape.At(s, -s, {s, -s}), shape.At(s, s, {s, s}), shape.At(-s, s, {-s, s})});
}

void Glows::Plate(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog) {
    Shape shape{middle, right, up, vec4(colour, fog)};
    constexpr uint32_t corners = 32;
    std::array<Corner, corners> around;
    std::array<uint32_t, (corners - 2) * 3> triangles;
    for (uint32_t i = 0; i < corners; ++i) {
        float angle = 2 * glm::pi<float>() * float(i) / corners;
        around[i] = shape.At(std::cos(angle), std::sin(angle), {0, 0});
        // A fan around corner 0: from the third corner on, each one closes a triangle with the
        // corner before it, so 32 corners give 30 triangles.
        if (i < 2) continue;
        triangles[(i - 2) * 3] = 0;
        triangles[(i - 2) * 3 + 1] = i - 1;
        triangles[(i - 2) * 3 + 2] = i;
    }
    list.Add(Light(), nullptr, around, triangles);
}

void Glows::Ring(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog) {
    Shape shape{middle, right, up, vec4(colour, fog)};
    // From the outside in: uv 0 between 0.935 and 0.90 is the bright line, which fades outwards
    // quickly and leaves the faint light within.
    struct {
        float radius, uv;
    } const rings[] = {{0.995f, 0.95f}, {0.935f, 0}, {0.90f, 0}, {0.84f, 0.56f}, {0.6f, 0.68f}, {0.28f, 1}};
    constexpr int steps = 40;
    std::array<Corner, (steps + 1) * std::size(rings)> corners;
    auto* corner = corners.data();
    // Includes step 40, which lies on step 0 again and closes the circle; hence 41 rows of 6
    // corners.
    for (int i = 0; i <= steps; ++i) {
        float angle = 2 * glm::pi<float>() * float(i) / steps, x = std::cos(angle), y = std::sin(angle);
        for (auto& ring : rings) *corner++ = shape.At(x * ring.radius, y * ring.radius, {ring.uv, 0});
    }
    AddRows(list, corners, std::size(rings), {0, 1, 2, 3, 4});
}

void Glows::Bar(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog) {
    Shape shape{middle, right, up, vec4(colour, fog)};
    AddQuad(list,
            {shape.At(-1, -1, {-1, 0}), shape.At(1, -1, {1, 0}), shape.At(1, 1, {1, 0}), shape.At(-1, 1, {-1, 0})});
}

void Glows::Wall(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog) {
    Shape shape{middle, right, up, vec4(colour, fog)};
    AddQuad(list, {shape.At(-1, -1, {0, 0}), shape.At(1, -1, {0, 0}), shape.At(1, 1, {1, 0}), shape.At(-1, 1, {1, 0})});
}

void Glows::Beam(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog) {
    Shape shape{middle, right, up, vec4(colour, fog)};
    constexpr int rows = 5;
    std::array<Corner, (rows + 1) * 3> corners;
    auto* corner = corners.data();
    for (int row = 0; row <= rows; ++row) {
        // Several rows are needed because colours are interpolated linearly, while the fade is
        // quadratic. Row 1 has fraction 0.2, so width 0.296, height -0.6 and strength 0.64; row 5
        // has full width and strength 0.
        float fraction = float(row) / rows, width = 0.12f + 0.88f * fraction;
        for (float side : {-1.0f, 0.0f, 1.0f})
            *corner++ = shape.At(width * side, fraction * 2 - 1, {side, 0}, (1 - fraction) * (1 - fraction));
    }
    AddRows(list, corners, 3, {0, 1});
}
