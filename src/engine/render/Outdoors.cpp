/*
 * Builds outdoor meshes and a ripple texture from fixed tables and noise. Sky, Water and Strip
 * pass columns and rows to Grid, which places a vertex at each crossing and connects neighbours.
 * Ripple mixes two layers of Noise into a grey picture that can be tiled.
 */
#include "engine/render/Outdoors.h"

#include "engine/base/Random.h"

static MeshData Grid(std::span<const float> columns, std::span<const float> rows, vec3 (*at)(float, float)) {
    MeshData grid;
    const auto wide = uint32_t(columns.size());
    for (size_t row = 0; row < rows.size(); ++row)
        for (uint32_t column = 0; column < wide; ++column) {
            grid.vertices.push_back({.place = at(columns[column], rows[row]), .normal = {0, 1, 0}});
            // The first row and column have no earlier neighbours. Elsewhere, each vertex closes
            // the cell before it: with 13 columns, vertex 14 adds the triangles 14, 13, 0 and 14,
            // 0, 1.
            if (!row || !column) continue;
            auto last = uint32_t(grid.vertices.size()) - 1;
            for (uint32_t number : {last, last - 1, last - wide - 1, last, last - wide - 1, last - wide})
                grid.triangles.push_back(number);
        }
    return grid;
}

static vec3 Upright(float x, float y) { return {x, y, 0}; }

// The outermost columns are only seen on wide screens.
MeshData Outdoors::Sky() {
    const float columns[] = {-1.45f, -1.2f, -0.95f, -0.7f, -0.46f, -0.23f, 0, 0.23f, 0.46f, 0.7f, 0.95f, 1.2f, 1.45f};
    const float rows[] = {-0.02f, 0,     0.015f, 0.03f, 0.045f, 0.06f, 0.085f, 0.11f,
                          0.14f,  0.17f, 0.2f,   0.23f, 0.26f,  0.3f,  0.75f,  1.5f};
    return Grid(columns, rows, Upright);
}

MeshData Outdoors::Water(float path) {
    // The columns have to ascend, or cells fold over each other, so path must stay between -0.345
    // and 0.345.
    const float columns[] = {-1.45f,       -1.2f,         -0.95f, -0.7f, -0.46f, path - 0.115f, path - 0.05f, path,
                             path + 0.05f, path + 0.115f, 0.46f,  0.7f,  0.95f,  1.2f,          1.45f};
    const float rows[] = {0.007f, 0.025f, 0.05f, 0.08f, 0.12f, 0.18f, 0.27f, 0.4f, 0.65f, 1.5f};
    return Grid(columns, rows, Upright);
}

MeshData Outdoors::Strip(float width, float height) {
    const float columns[] = {-0.5f, -0.29f, -0.1f, 0.1f, 0.29f, 0.5f};
    const float rows[] = {5, 9, 14, 20, 28, 40, 55, 75, 100, 140, 190, 265};
    // Grid takes a plain function pointer, so this lambda can't capture width and height; the loop
    // below applies them.
    MeshData strip = Grid(columns, rows, [](float x, float z) { return vec3(x, 0, z); });
    for (auto& vertex : strip.vertices) vertex.place = {vertex.place.x * width, height, vertex.place.z};
    return strip;
}

/// Returns noise that repeats seamlessly, with smooth transitions between `cells` random values in each direction.
static std::vector<float> Noise(int size, int cells, uint64_t seed) {
    RandomSource random(seed);
    std::vector<float> values(size_t(cells) * cells), noise;
    for (auto& value : values) value = random.Between(0.0f, 1.0f);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            vec2 place = vec2(x, y) * float(cells) / float(size), cell = floor(place), fraction = place - cell;
            // Eases the transition: 0.25 becomes 0.156, and the slope is 0 at both ends, so no
            // creases show between cells.
            fraction = fraction * fraction * (3.0f - 2.0f * fraction);
            auto at = [&](int dx, int dy) {
                // The remainder wraps around: with 64 cells, 63 + 1 reads value 0 again, so
                // opposite edges match.
                return values[size_t((int(cell.y) + dy) % cells * cells + (int(cell.x) + dx) % cells)];
            };
            noise.push_back(glm::mix(glm::mix(at(0, 0), at(1, 0), fraction.x), glm::mix(at(0, 1), at(1, 1), fraction.x),
                                     fraction.y));
        }
    return noise;
}

std::shared_ptr<const Texture> Outdoors::Ripple() {
    constexpr int size = 256;
    auto coarse = Noise(size, 64, 5), fine = Noise(size, 160, 6);
    Picture picture{{size, size}, {}};
    for (size_t i = 0; i < coarse.size(); ++i) {
        // The weights add up to 1, so the result fits into a byte.
        auto value = uint8_t((0.65f * coarse[i] + 0.35f * fine[i]) * 255);
        for (uint8_t part : {value, value, value, uint8_t(255)}) picture.pixels.push_back(part);
    }
    auto texture = std::make_shared<Texture>(picture);
    texture->repeats = true;
    return texture;
}
