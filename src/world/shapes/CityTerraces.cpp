/*
 * Builds a town that climbs in terraces on both sides, with far hills, clouds, a moon and stars
 * behind it. Terraces makes the stepped ground and AddHouses places houses on it, so the two have
 * to agree on row sizes, number of rows and hill height. House builds one mesh for each kind and
 * also returns its dark windows, which AddHouses gathers from the rear houses into a single piece
 * that shows the tones. Random choices use fixed seeds, so the town comes out the same each time.
 */
#include "engine/base/Random.h"
#include "world/shapes/SceneryParts.h"

#include <algorithm>

using namespace SceneryParts;

namespace {

constexpr int houseRows = 4, houseKinds = 6;
// Each row stands 4.6 higher and 7.2 further out than the one before it. The plain offsets in
// AddHouses and Terraces are matched to these steps.
constexpr float rowHeight = 4.6f, rowDepth = 7.2f;
const Paint windowLight = Mix(Role::Accent, Colours::white, 0.25f);

Piece Moon() {
    return {
        .name = "moon",
        .glows = {Glow::InSky({80, 78, 488}, vec2(36), Role::Fog, 0.14f),
                  Glow::InSky({80, 78, 488}, vec2(11), Mix(Role::Fog, Colours::white, 0.7f), 0.36f, GlowShape::Plate),
                  Afterglow(-10, 170, 0.22f)},
        .response = {.beat = 0.6f}};
}

/// Builds a hill covered with plain house fronts and small lights.
Piece HillTown(const Layer& layer, const Ridge& ridge) {
    MeshBuilder town;
    AddRidge(town, ridge, 36);
    std::vector<Glow> lights;
    RandomSource random{uint64_t(layer.distance)};
    for (int i = 0; i < 90; ++i) {
        const vec3 crest = ridge.Crest(random.Between(0.0f, 1.0f));
        const float size = random.Between(3.0f, 8.0f), depth = random.Between(1.0f, 2.0f);
        // At 0.15 to 1.05 times the height of the ridge, the houses spread down the slope and a
        // few rise just above the crest. The negative depth brings them 1 to 2 units nearer than
        // the ridge line.
        const vec3 place(crest.x, crest.y * random.Between(0.15f, 1.05f), -depth);
        town.Add(Shape::Flat(Outlines::Rectangle({size, size * random.Between(0.6f, 1.3f)})), At(place, {0, 180, 0}),
                 random.Between(0.86f, 1.2f));
        // The light sits 2 units in front of its house. Haze weakens it: at haze 0.5, its strength
        // is 1 - 0.275 = 0.725.
        if (random.Between(0, 99) < 62)
            lights.push_back(Glow::Upright(place + vec3(random.Between(-0.3f, 0.3f) * size, 0, -2),
                                           vec2(random.Between(0.9f, 1.4f)), Role::Accent, 1 - 0.55f * layer.haze));
    }
    Piece piece = FarLayer("hill town", town, layer, 0.2f);
    piece.glows = lights;
    piece.response = {.tone = 2};
    return piece;
}

const MeshData windowPane = Shape::Flat(Outlines::Rectangle({0.85f, 1.25f}));

struct HouseShape {
    MeshData mesh;
    std::vector<Spot> dark; ///< its dark windows; some light up with the music
};

/// Adds windows to one wall of a house. Two in three are lit; the others are added to `dark`.
void AddWindows(MeshBuilder& house, RandomSource& random, float width, float height, float distance, float turn,
                std::vector<Spot>& dark) {
    // Aims at 2.2 units for a column and 2.7 for a floor, with at least one of each. The front of
    // kind 0 is 5.2 wide and 3.4 high, which gives 2 columns and 1 floor.
    const int columns = std::max(1, int(std::round(width / 2.2f))),
              floors = std::max(1, int(std::round(height / 2.7f)));
    for (int column = 0; column < columns; ++column)
        for (int floor = 0; floor < floors; ++floor) {
            // Centres the columns on the wall: two columns on a width of 5.2 lie at -1.3 and 1.3.
            const float x = (float(column) - 0.5f * float(columns - 1)) * width / float(columns),
                        y = (float(floor) + 0.55f) * height / float(floors);
            const bool isLit = random.Between(0, 99) < 65;
            const mat4 wall = At(vec3(0), {0, turn, 0});
            // The spot is 0.03 further out than the dark pane, so the window that lights up there
            // doesn't fight with the pane for the same depth.
            if (!isLit) dark.push_back({vec3(wall * vec4(x, y, distance + 0.07f, 1)), {0, turn, 0}});
            house.Add(windowPane, wall * At({x, y, distance + 0.04f}),
                      isLit ? Tint(vec3(1, random.Between(0.92f, 1.0f), random.Between(0.84f, 0.95f)), 0.95f)
                            : Tint(vec3(0.5f, 0.45f, 0.6f)));
        }
}

/// Builds one of six flat-roofed houses. Some have a water tank, a dome, plants or an awning.
HouseShape House(int kind) {
    const vec3 tints[] = {
        {1.25f, 1.12f, 1.05f}, {1.05f, 1.05f, 1.2f}, {1.4f, 1.1f, 1}, {1, 1.1f, 1.15f}, {1.2f, 1, 1.15f}};
    const vec3 tint = tints[kind % 5];
    RandomSource random{uint64_t(kind + 1)};
    // The remainders keep the three sizes from growing together. Depth runs through 5.2, 6.2 and
    // 7.2 twice, while height starts at 3.4, jumps to 6.9 for kind 1 and then falls by 0.7 per
    // kind to 4.1.
    const float width = 5.2f + 0.35f * float(kind), depth = 5.2f + 0.5f * float(kind * 2 % houseKinds),
                height = 3.4f + 0.7f * float(kind * 5 % houseKinds);

    MeshBuilder house;
    // The box is centred on its own origin, so the term in brackets runs from 0 at the foot to 1
    // at the roof, and the walls brighten from 0.78 to 1.1 times the tint.
    house.Add(Shape::Box({width, height, depth}), At({0, height / 2, 0}),
              [=](vec3 place, vec3) { return vec4(tint * (0.78f + 0.32f * (place.y / height + 0.5f)), 0); });
    house.Add(Shape::Box({width + 0.35f, 0.28f, depth + 0.35f}), At({0, height + 0.1f, 0}),
              tint * vec3(0.8f, 0.72f, 0.78f));
    std::vector<Spot> dark;
    AddWindows(house, random, width, height, depth / 2, 180, dark);
    for (const float side : {-90.0f, 90.0f}) AddWindows(house, random, depth, height, width / 2, side, dark);

    if (kind % 4 == 1) {
        house.Add(Shape::Cylinder(0.75f, 0.75f, 1.3f, 8), At({0.2f * width, height + 0.9f, 0}),
                  vec3(1.1f, 0.95f, 0.95f));
        house.Add(Shape::Cone(0.95f, 0.6f, 8), At({0.2f * width, height + 1.8f, 0}), vec3(0.9f, 0.8f, 0.85f));
    }
    if (kind == 2)
        house.Add(Shape::SpherePart(0.38f * std::min(width, depth), {0, 360}, {0, 90}, 12, 4),
                  At({0, height + 0.2f, 0}), vec3(1.5f, 1.25f, 1.15f));
    if (kind == 3)
        house.Add(Shape::Box({0.8f * width, 0.12f, 1.2f}), At({0, 0.42f * height, -depth / 2 - 0.6f}, {-14, 0, 0}),
                  vec3(1.7f, 1, 0.95f));
    if (kind == 0)
        for (int plant = 0; plant < 3; ++plant)
            house.Add(Shape::Icosphere(0.42f, 1),
                      At({-0.3f * width + 0.7f * float(plant), height + 0.45f, -0.3f * depth}), vec3(0.7f, 1.25f, 1));
    return {house.mesh, dark};
}

/// Returns how many rows of houses there are at `z`. The second half of the scenery has only two, so that the hills
/// can be seen.
int RowsAt(float z) { return z < 118 ? houseRows : 2; }

/// Returns the height of the hill behind this many rows of houses.
float HillHeight(int rows) { return rowHeight * float(rows) - 1.6f; }

/// Adds the houses, and the dark windows that light up with the music. Only the front row pulses.
void AddHouses(std::vector<Piece>& pieces) {
    std::array<std::vector<Spot>, houseKinds> front, behind;
    RandomSource random(67);
    for (const float side : {-1.0f, 1.0f})
        for (int row = 0; row < houseRows; ++row) {
            int kind = row * 3 + (side > 0 ? 2 : 0);
            // The step reads `kind` before it goes up, so every fourth house is followed by a
            // wider gap. In the left front row, the first houses stand at -15, -6, 3, 12 and 25.
            for (float z = -15 + 2 * float(row); z < Scenery::period - 20; z += kind % 4 == 3 ? 13.0f : 9.0f, ++kind) {
                // RowsAt never rises again as z grows, so the rest of this row can be skipped too.
                // Rows 2 and 3 end here at z = 118.
                if (row >= RowsAt(z)) break;
                // The terrace below has its top at 0.8, so a house at 0.6 sinks in by 0.2 and
                // leaves no gap at its foot.
                const vec3 place(side * (17.7f + rowDepth * float(row) + random.Between(-0.3f, 0.5f)),
                                 waterHeight + 0.6f + rowHeight * float(row), z);
                (row ? behind : front)[size_t(kind % houseKinds)].push_back(
                    {place, vec3(0), {1, row == houseRows - 1 ? 1.35f : 1.0f, 1}});
            }
        }
    // Scatters houses over the hill behind the rows, on alternating sides. As 5 and 6 share no
    // factor, `i * 5 % 6` goes through all six kinds. The nearest ones stand at x = 53.8 behind
    // four rows and at 39.4 behind two.
    for (int i = 0; i < 44; ++i) {
        const float z = -12 + 5.6f * float(i), side = i % 2 ? 1 : -1;
        behind[size_t(i * 5 % houseKinds)].push_back(
            {{side * (25 + rowDepth * float(RowsAt(z)) + 9 * float(i % 5)), waterHeight + HillHeight(RowsAt(z)), z}});
    }
    Piece toneWindows{.name = "tone window",
                      .mesh = MeshBuilder().Add(windowPane, mat4(1), {vec3(1, 0.96f, 0.9f), 0.95f}).mesh,
                      .look = NearLook(Mix(windowLight, Colours::white, 0.5f), 0.18f, 0.6f),
                      .spots = {},
                      .glows = {Glow::Upright({0, 0, 0.2f}, vec2(2.2f), Role::Accent, 0.5f)},
                      .motion = MotionKind::ShowTones};
    for (size_t kind = 0; kind < houseKinds; ++kind) {
        const auto [mesh, dark] = House(int(kind));
        for (const Spot& house : behind[kind]) { // front houses get none, as these windows couldn't pulse with them
            // Skips the stretched houses of the last row, because the places in `dark` fit only
            // the unstretched mesh.
            if (house.size.y != 1) continue;
            // Needs a copy, as the windows to drop depend on the side of the house. The filter
            // removes the side wall that faces outwards: turn 90 at positive x, turn -90 at
            // negative x.
            std::vector<Spot> windows = dark;
            std::erase_if(windows,
                          [&](const Spot& one) { return one.turn.y != 180 && one.turn.y * house.place.x > 0; });
            // louder tones light higher windows
            std::ranges::sort(windows, {}, [](const Spot& one) { return one.place.y; });
            // Adds exactly `spotsPerTone` spots for a house, or none if it has no windows left.
            // The picks are spread evenly over the sorted list and repeat when it is short: 4
            // spots on 2 windows would use 0, 0, 1, 1.
            for (size_t i = 0; i < spotsPerTone && !windows.empty(); ++i) {
                const Spot& window = windows[i * windows.size() / spotsPerTone];
                toneWindows.spots.push_back({house.place + window.place, window.turn});
            }
        }
        pieces.push_back({.name = "house", .mesh = mesh, .look = NearLook(windowLight, 0.18f), .spots = behind[kind]});
        pieces.push_back({.name = "front house",
                          .mesh = mesh,
                          .look = NearLook(windowLight, 0.18f),
                          .spots = front[kind],
                          .pulse = Pulse::House,
                          .motion = MotionKind::GiveWay});
    }
    pieces.push_back(std::move(toneWindows));
}

/// Builds the ground below the houses, and the pavement. One copy covers a quarter of the scenery. Its origin is at its
/// far end.
Piece Terraces(int rows, const std::vector<float>& ends) {
    constexpr float length = Scenery::period / 4;
    MeshBuilder ground;
    for (const float side : {-1.0f, 1.0f}) {
        for (int row = 0; row < rows; ++row) {
            // The tops lie at 0.8, 5.4, 10 and 14.6. The boxes are 8 wide but only 7.2 apart, so
            // neighbours overlap and no slit opens between them.
            const float height = rowHeight * float(row) + 0.8f;
            ground.Add(Shape::Box({8, height, length}),
                       At({side * (18.8f + rowDepth * float(row)), height / 2, -length / 2}), vec3(0.8f, 0.74f, 0.82f));
        }
        // the hill behind the last row, visible only on wide screens
        const float top = HillHeight(rows);
        // Starts 0.8 inside the last terrace: with four rows its inner edge is at 43.6, and the
        // terrace ends at 44.4.
        ground.Add(Shape::Box({80, top, length}), At({side * (54.8f + rowDepth * float(rows)), top / 2, -length / 2}),
                   vec3(0.66f, 0.62f, 0.74f));
        ground.Add(Shape::Box({3.2f, 0.65f, length}), At({side * 13.2f, 0.325f, -length / 2}), vec3(1, 0.92f, 0.98f));
    }
    Piece piece{.name = "terraces", .mesh = ground.mesh, .look = NearLook(windowLight, 0.18f), .spots = {}};
    for (const float end : ends) piece.spots.push_back({{0, waterHeight, end}});
    return piece;
}

/// Builds strings of ten bulbs that rise from above the pavement to the roofs of the second row.
Piece BulbStrings() {
    Piece bulbs{.name = "bulbs", .spots = {}, .motion = MotionKind::Rock, .response = {.beat = 0.4f}};
    for (int i = 0; i <= 9; ++i) {
        // Half a sine wave is taken off a straight rise, so the string sags by up to 1.6 while
        // both ends keep their height.
        const float t = float(i) / 9;
        const vec3 place(13 * t, 6.5f * t - 1.6f * std::sin(t * 3.1416f), 5 * t);
        bulbs.glows.push_back(Glow::Upright(place, vec2(0.75f), Role::Accent, 0.8f));
        bulbs.glows.push_back(Glow::Upright(place - vec3(0, 0, 0.1f), vec2(0.22f), Colours::white));
    }
    // A size of -1 in x mirrors the string for the left side. The last pair would stand at 258.8
    // and is moved back by one whole period.
    for (int i = 0; i < 10; ++i)
        for (const float side : {-1.0f, 1.0f})
            bulbs.spots.push_back(
                {{side * 13.4f, waterHeight + 6.2f, 14 + 27.2f * float(i) - (i == 9 ? Scenery::period : 0)},
                 vec3(0),
                 {side, 1, 1}});
    return bulbs;
}

} // namespace

// The ground with four rows ends at 118, the same z at which RowsAt drops to two. If only one of
// them changes, the upper houses lose their ground or terraces stay empty.
Scenery CityTerraces() {
    Scenery city{
        .far =
            {HillTown(
                 {418, 0.74f, 26},
                 {6, 226, {0, 11.5f, 22.1f, 30.3f, 32.9f, 41.7f, 43.9f, 43.6f, 46.4f, 55.6f, 53.4f, 56.6f, 58.1f}}),
             HillTown({408, 0.74f, 26},
                      {-34, -234, {0, 9, 15.9f, 23.6f, 26.7f, 29.7f, 34.4f, 33.4f, 36.4f, 42.2f, 40.6f, 43.8f, 46.7f}}),
             HillTown({308, 0.5f, 20},
                      {-44, -184, {0, 9, 15.5f, 20.9f, 27.1f, 28.5f, 30, 34.2f, 35.7f, 38.3f, 40.7f, 44.9f, 39.5f}}),
             HillTown({298, 0.5f, 20},
                      {42, 182, {0, 10.4f, 19.9f, 27, 29.7f, 36.7f, 39.6f, 37.1f, 45.7f, 49.8f, 48.5f, 52.7f, 52.8f}}),
             Clouds({{-147, 20, 56, 1.4f},
                     {104, 83, 36, 1.3f},
                     {47, 43, 71, 1.7f},
                     {111, 20, 75, 2.7f},
                     {36, 90, 57, 1.7f},
                     {-71, 41, 82, 1.6f},
                     {-51, 95, 31, 1.7f},
                     {-74, 46, 79, 2.1f},
                     {40, 39, 81, 2.4f},
                     {95, 86, 72, 2},
                     {-102, 33, 47, 1.9f},
                     {-159, 32, 41, 1.4f},
                     {76, 96, 39, 2.5f}},
                    0.2f),
             Moon(), Stars(60, 70, 0.27f)},
        .near = {Terraces(houseRows, {50, 118}), Terraces(2, {186, 254}), BulbStrings()},
    };
    AddHouses(city.near);
    return city;
}
