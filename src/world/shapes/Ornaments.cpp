/*
 * Builds what a ball can wear, from a leaf to a halo. Each ornament has a function that adds its
 * shapes to a BallBuilder, and a table connects these functions to names. Mesh looks up each name
 * in a text and runs its function on one shared builder, so ornaments can be combined. For this
 * reason a function that changes the builder's base must set it back before it returns. Forwards
 * is -z and behind the ball is +z.
 */
#include "world/shapes/Ornaments.h"

#include "data/TableParser.h"
#include "world/shapes/BallBuilder.h"

#include <algorithm>

namespace {

constexpr float radius = Balls::radius;
const vec3 white = Colours::white, gold = Colours::gold, cyan = Colours::roundPoint, mint = Rgb(0x4EE6A8),
           coral = Rgb(0xFF8F7A), violet = Rgb(0x7A5BE8), lilac = Rgb(0xB9A8FF), dark = Rgb(0x2A2560);

void AddLeaf(BallBuilder& ball) {
    // Gets places in the ball before it is flattened and turned, so the lighter vein at x 0 runs
    // along the middle of both leaves.
    const auto leaf = [](vec3 place, vec3 normal) {
        const float vein = std::abs(place.x) < 0.02f ? 0.2f : 0;
        return vec4(mint * (0.82f + 0.2f * normal.y + vein), 0.3f);
    };
    const std::vector<vec3> stem{{0, 0.86f, 0}, {0.02f, 1.02f, 0}, {-0.02f, 1.2f, 0.02f}};
    ball.Add(Shape::Tube(stem, 0.04f, 7, 8), mat4(1), BallBuilder::Shaded(Rgb(0x2FA97C)));
    for (const float side : {-1.0f, 1.0f})
        ball.Add(Shape::Sphere(0.3f, 14, 10),
                 At({side * 0.28f, 1.3f, 0.02f}, {-24, 0, side * 24}, {1.08f, 0.56f, 0.16f}), leaf);
}

void AddRibbon(BallBuilder& ball) {
    const Tint silk = BallBuilder::Shaded(coral, 0.22f), fold = BallBuilder::Shaded(coral * 0.78f, 0.2f);
    for (const float side : {-1.0f, 1.0f}) {
        ball.Add(Shape::Sphere(0.3f, 16, 10),
                 At({side * 0.32f, 1.02f, 0.1f}, {0, side * -14, side * 22}, {1.1f, 0.72f, 0.34f}), silk);
        // The darker fold is smaller but 0.07 farther back. It reaches z 0.22 and the loop 0.20,
        // so it shows on the side behind the ball.
        ball.Add(Shape::Sphere(0.17f, 12, 8),
                 At({side * 0.34f, 1.02f, 0.17f}, {0, side * -14, side * 22}, {1.1f, 0.62f, 0.3f}), fold);
        const std::vector<vec3> end{
            {side * 0.04f, 0.96f, 0.16f}, {side * 0.2f, 0.84f, 0.46f}, {side * 0.3f, 0.6f, 0.78f}};
        // The number of radii need not match the path: four radii are spread over three places
        // here.
        const float radii[] = {0.05f, 0.1f, 0.13f, 0.12f};
        ball.Add(Shape::TaperedTube(end, radii, 8, 10), mat4(1), silk);
    }
    ball.Add(Shape::Sphere(0.13f, 12, 8), At({0, 0.99f, 0.12f}), BallBuilder::Shaded(Rgb(0xFFB3A3)));
}

/// Adds a cap whose peak points forwards.
void AddCap(BallBuilder& ball) {
    const Tint cloth = BallBuilder::Shaded(violet, 0.2f);
    // Tilts the whole cap back by 10 degrees. The places below are relative to this.
    ball.base = At({0, 0.05f, 0.04f}, {10, 0, 0});
    ball.Add(Shape::SpherePart(1.03f * radius, {0, 360}, {0, 56}, 28, 6), mat4(1), cloth);
    // Six seams, 60 degrees apart and 3.2 wide. Their radius of 1.045 is just above the cloth at
    // 1.03, so that they aren't hidden in it.
    for (int i = 0; i < 6; ++i)
        ball.Add(Shape::SpherePart(1.045f * radius, {60.0f * float(i) - 1.6f, 60.0f * float(i) + 1.6f}, {2, 56}, 1, 8),
                 mat4(1), BallBuilder::Shaded(lilac));
    ball.Add(Shape::Cylinder(0.07f, 0.07f, 0.06f, 12), At({0, 1.04f * radius, 0}), BallBuilder::Shaded(lilac));
    // Covers the edge of the cloth, which ends 56 degrees from the top: 1.03 * sin 56 = 0.854 is
    // its radius and 1.03 * cos 56 = 0.576 its height. A change of that angle needs new numbers
    // here.
    ball.Add(Shape::Ring(0.855f * radius, 0.04f, 6, 36), At({0, 0.58f * radius, 0}, {90, 0, 0}),
             BallBuilder::Shaded(lilac));
    ball.Add(Shape::Sphere(0.6f, 24, 10), At({0, 0.5f * radius, -0.78f}, {-16, 0, 0}, {1.12f, 0.1f, 1.05f}),
             BallBuilder::Shaded(lilac));
    ball.base = mat4(1);
}

/// Adds headphones with a light on each side.
void AddHeadphones(BallBuilder& ball) {
    ball.Add(Shape::Ring(1.05f, 0.07f, 8, 30, 180), At({0, 0.02f, 0.04f}), BallBuilder::Shaded(white, 0.1f));
    // An arc of 100 degrees turned by 40 runs from 40 to 140, so the padding is centred on top of
    // the band.
    ball.Add(Shape::Ring(1.02f, 0.05f, 6, 18, 100), At({0, 0.02f, 0.04f}, {0, 0, 40}, {1, 1, 1.9f}),
             BallBuilder::Shaded(dark));
    for (const float side : {-1.0f, 1.0f}) {
        ball.Add(Shape::Cylinder(0.33f, 0.33f, 0.16f, 22), At({side * 0.98f, 0, 0.04f}, {0, 0, 90}),
                 BallBuilder::Shaded(dark));
        // The turn changes sign with the side, so that the same end of the cup faces outwards on
        // both.
        ball.Add(Shape::Cylinder(0.3f, 0.34f, 0.13f, 22), At({side * 1.1f, 0, 0.04f}, {0, 0, side * -90}),
                 BallBuilder::Shaded(white, 0.1f));
        // The outer face of the cup is at 1.1 + 0.065 = 1.165, so half of the ring stands out from
        // it.
        ball.Add(Shape::Ring(0.2f, 0.035f, 6, 22), At({side * 1.165f, 0, 0.04f}, {0, 90, 0}), {cyan, 1});
    }
}

/// Adds a scarf with two ends that fly behind the ball.
void AddScarf(BallBuilder& ball) {
    const vec3 red = Rgb(0xE0567C);
    ball.Add(Shape::Ring(0.73f, 0.17f, 10, 40), At({0, -0.55f, 0}, {86, 0, 0}, {1, 1, 1.05f}),
             BallBuilder::Shaded(red, 0.24f));
    // The second wrap is tilted by 95 degrees instead of 86, so the two cross instead of lying
    // parallel.
    ball.Add(Shape::Ring(0.81f, 0.11f, 8, 40), At({0, -0.4f, 0.01f}, {95, 0, 0}),
             BallBuilder::Shaded(red * 0.86f, 0.24f));
    // The knot hides the start of both ends, which begin at this same place.
    ball.Add(Shape::Sphere(0.2f, 12, 8), At({0.2f, -0.44f, 0.84f}), BallBuilder::Shaded(red, 0.24f));
    const auto wool = [=](vec3 place, vec3 normal) { // the ends are striped
        // Stripes are 0.1 wide and start behind z 1.36: z 1.45 leaves 0.05 and is white, 1.55
        // leaves 0.15 and is red. The tubes are added without a matrix, so z is also the distance
        // behind the ball's centre.
        const bool stripe = place.z > 1.36f && std::fmod(place.z, 0.2f) < 0.1f;
        return vec4((stripe ? white : red) * (0.84f + 0.2f * normal.y), 0.24f);
    };
    // Used as an amount, not a direction: 0 gives the first end, and 1 spreads the second one away
    // from it.
    for (const float side : {0.0f, 1.0f}) {
        const std::vector<vec3> end{{0.2f, -0.44f, 0.84f},
                                    {0.3f + 0.14f * side, -0.3f, 1.12f},
                                    {0.24f + 0.34f * side, -0.38f - 0.1f * side, 1.42f},
                                    {0.42f + 0.36f * side, -0.22f - 0.16f * side, 1.78f}};
        const float radii[] = {0.09f, 0.13f, 0.15f, 0.15f};
        ball.Add(Shape::TaperedTube(end, radii, 8, 28), mat4(1), wool);
    }
}

/// Adds a lantern that hangs from a bent rod in front of the ball.
void AddLamp(BallBuilder& ball) {
    const std::vector<vec3> rod{{0, 0.84f, 0.2f}, {0, 1.3f, 0.2f}, {0, 1.62f, -0.16f}, {0, 1.52f, -0.62f}};
    ball.Add(Shape::Tube(rod, 0.035f, 7, 20), mat4(1), BallBuilder::Shaded(Rgb(0x8A6B4A)));
    ball.Add(Shape::Cylinder(0.17f, 0.12f, 0.14f, 14), At({0, 0.88f, 0.2f}), BallBuilder::Shaded(Rgb(0x8A6B4A)));
    ball.Add(Shape::Sphere(0.2f, 16, 12), At({0, 1.28f, -0.64f}, vec3(0), {1, 1.1f, 1}), [](vec3 place, vec3) {
        // Is 1 at half height and 0 at the top and bottom, so the light goes from orange at the
        // ends to pale yellow in the middle. The 0.2 is the radius of the ball before scaling.
        const float middle = 1 - std::abs(place.y) / 0.2f;
        return vec4(1, 0.72f + 0.2f * middle, 0.45f + 0.35f * middle, 1);
    });
    for (const float end : {1.49f, 1.06f})
        ball.Add(Shape::Cylinder(0.085f, 0.085f, 0.05f, 12), At({0, end, -0.64f}), BallBuilder::Shaded(dark));
}

void AddCrown(BallBuilder& ball) {
    const auto metal = [](vec3 place, vec3 normal) {
        return vec4(gold * (0.82f + 0.16f * normal.y + 0.25f * (place.y + 0.1f)), 0.4f);
    };
    ball.base = At({0, 0.88f, 0}, {0, 0, -7});
    ball.Add(Shape::Cylinder(0.5f, 0.46f, 0.2f, 30), mat4(1), metal);
    constexpr int points = 7;
    for (int i = 0; i < points; ++i) {
        const float turn = 360 * float(i) / points;
        // Moves a point out to the rim first and then turns it around the crown's axis. The points
        // are 360 / 7 = 51.4 degrees apart.
        const mat4 place = At(vec3(0), {0, turn, 0}) * At({0, 0.24f, 0.46f}, {10, 0, 0});
        ball.Add(Shape::Cone(0.19f, 0.34f, 4), place * At(vec3(0), {0, 45, 0}, {1, 1, 0.5f}), metal);
        ball.Add(Shape::Sphere(0.06f, 8, 6), place * At({0, 0.2f, 0}), {white, 0.8f});
        // The colours alternate, but 7 is odd, so the first and the last jewel, which are
        // neighbours, are both lilac.
        ball.Add(Shape::Octahedron(0.075f), At(vec3(0), {0, turn, 0}) * At({0, 0, 0.5f}), {i % 2 ? cyan : lilac, 0.8f});
    }
    ball.base = mat4(1);
}

void AddHalo(BallBuilder& ball) {
    ball.base = At({0, 1.34f, 0.02f}, {12, 0, 0});
    ball.Add(Shape::Ring(0.56f, 0.065f, 8, 44), At(vec3(0), {90, 0, 0}), {Rgb(0xFFF0C0), 1});
    // After the turn, the ring's own z is vertical, so the scale of 0.3 makes it flat. It is wider
    // than the pale tube, 0.1 against 0.065, and shows as a gold rim on both sides.
    ball.Add(Shape::Ring(0.56f, 0.1f, 6, 44), At({0, -0.012f, 0}, {90, 0, 0}, {1, 1, 0.3f}), {gold, 0.9f});
    ball.base = mat4(1);
}

/// Adds a kite that follows the ball on a line.
void AddKite(BallBuilder& ball) {
    const std::vector<vec3> line{{0, 0.9f, 0}, {0.1f, 1.25f, 0.1f}, {0.34f, 1.6f, 0.24f}, {0.62f, 1.92f, 0.4f}};
    // The line is in the ball's coordinates, so it has to be added before the base moves to the
    // kite.
    ball.Add(Shape::Tube(line, 0.014f, 5, 20), mat4(1), {white, 0.8f});
    ball.base = At({0.72f, 2.08f, 0.44f}, {20, 10, -24});
    const vec3 colours[] = {coral, gold, cyan, violet};
    const vec3 corners[] = {{0, 0.5f, 0}, {0.36f, 0.08f, 0}, {0, -0.52f, 0}, {-0.36f, 0.08f, 0}};
    // Four triangles around {0, 0.08}, each in its own colour. The corners go clockwise, so the
    // next one is passed before the current one to turn the order around. For i = 3 the next is
    // corner 0.
    for (int i = 0; i < 4; ++i)
        ball.Add(Shape::Flat({{0, 0.08f}, vec2(corners[(i + 1) % 4]), vec2(corners[i])}), mat4(1), {colours[i], 0.75f});
    const std::vector<vec3> tail{{0, -0.5f, 0}, {0.12f, -0.7f, 0.04f}, {-0.06f, -0.9f, 0.08f}, {0.1f, -1.1f, 0.12f}};
    ball.Add(Shape::Tube(tail, 0.014f, 5, 16), mat4(1), {white, 0.8f});
    // Skips tail[0], which is at the kite itself. At each other place, two cones point at each
    // other and form a bow.
    for (int i = 1; i < 4; ++i)
        for (const float side : {-1.0f, 1.0f})
            ball.Add(Shape::Cone(0.07f, 0.13f, 4), At(tail[size_t(i)] + vec3(side * 0.06f, 0, 0), {0, 0, side * 90}),
                     {colours[i], 0.7f});
    ball.base = mat4(1);
}

struct Model {
    std::string_view name;
    void (*add)(BallBuilder&);
};

/// All ornaments. Their order in the shop comes from skins.txt.
const Model models[] = {{"leaf", AddLeaf},   {"ribbon", AddRibbon}, {"cap", AddCap},
                        {"scarf", AddScarf}, {"lamp", AddLamp},     {"headphones", AddHeadphones},
                        {"kite", AddKite},   {"crown", AddCrown},   {"halo", AddHalo}};

} // namespace

MeshData Ornaments::Mesh(std::string_view names) {
    BallBuilder ball;
    // A name that isn't in the table is skipped without an error, and one that occurs twice is
    // added twice.
    for (const auto name : TableParser::Split(names, " ", false))
        if (const Model* model = std::ranges::find(models, name, &Model::name); model != std::end(models))
            model->add(ball);
    return ball.mesh;
}

// Returns the names in the order of the table. The views refer to string literals, so they stay
// valid.
std::vector<std::string_view> Ornaments::Names() {
    std::vector<std::string_view> names;
    for (const Model& model : models) names.push_back(model.name);
    return names;
}
