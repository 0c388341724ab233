/*
 * Builds scenery that shows up rarely beside the road. Each public function puts a mesh together
 * from basic shapes, wraps it in one or more pieces with a look, glows and a motion, and appends
 * them to the caller's list. The spots all come from OnBothSides, and Rare sets the period that
 * fits them. Things that belong together, such as a whale and its rings or a train and its bridge,
 * are separate pieces whose spots are derived from the same places, so they have to be changed
 * together.
 */
#include "world/shapes/Visitors.h"

#include "world/shapes/SceneryParts.h"

#include <cmath>

using namespace SceneryParts;

namespace {

constexpr float firstVisit = 730;    ///< units of road; visitors come into view after about 30 seconds
constexpr float visitInterval = 620; ///< units of road, about 36 seconds

/// Returns two spots, so that a visitor appears on the right of the road and then on the left.
std::vector<Spot> OnBothSides(vec3 place, float size = 1) {
    // The left spot has its x negated and comes one interval later: x = 50 gives 50 at z = 730 and
    // -50 at z = 1350. Its negative x scale also mirrors the mesh, so a whale swims towards the
    // road on either side. Callers that don't want a mirrored mesh build their scale from size.y,
    // which keeps its sign.
    return {{place + vec3(0, 0, firstVisit), vec3(0), vec3(size)},
            {place * vec3(-1, 1, 1) + vec3(0, 0, firstVisit + visitInterval), vec3(0), {-size, size, size}}};
}

// The period has to cover both spots of OnBothSides. They are 620 apart and the period is 1240, so
// the right and left sides take turns at even distances.
Piece Rare(Piece piece) {
    piece.period = 2 * visitInterval;
    piece.isExtra = piece.isDistracting = true;
    return piece;
}

/// Builds a whale that swims to the left. Narwhals have a horn.
MeshData Whale(bool hasHorn) {
    // The skin gets lighter where it faces down: a normal with y = -0.45 is halfway between the
    // two colours, and one that points sideways or up keeps the first. Along the body the
    // brightness rises from 0.85 at the head (x = -5) to about 1.16 at the tail.
    const auto skin = [](vec3 place, vec3 normal) {
        const float belly = glm::smoothstep(0.1f, 0.8f, -normal.y);
        return vec4(glm::mix(vec3(0.95f, 1, 1.15f), vec3(2.1f, 2, 2.05f), belly) * (1 + 0.03f * place.x), 0.06f);
    };
    const std::vector<vec3> spine{{-5, 0, 0},   {-4.2f, 0.2f, 0}, {-2, 0.4f, 0},
                                  {1, 0.3f, 0}, {3.6f, 0, 0},     {5.4f, 0.4f, 0}};
    // One radius for each point of the spine, so both lists need the same length. The body is
    // thickest, 1.65, at x = -2.
    const std::vector<float> girth{0.5f, 1.25f, 1.65f, 1.4f, 0.7f, 0.24f};
    MeshBuilder whale;
    whale.Add(Shape::TaperedTube(spine, girth, 12, 18), mat4(1), skin);
    // Flattened spheres serve as the side fins and the tail. Multiplying z and the turns by `side`
    // makes each pair symmetrical.
    for (const float side : {-1.0f, 1.0f}) {
        whale.Add(Shape::Sphere(1, 8, 6),
                  At({-2.4f, -0.7f, 1.9f * side}, {35 * side, 30 * side, 0}, {0.55f, 0.14f, 1.5f}), skin);
        whale.Add(Shape::Sphere(1, 8, 6), At({5.9f, 0.55f, 0.95f * side}, {0, -32 * side, 0}, {0.62f, 0.12f, 1.3f}),
                  skin);
    }
    // A cone stands upright, and 86 degrees around z tip it forwards, to -x. It is centred at -6.6
    // and 3.4 long, so its base ends up near -4.9, inside the snout.
    if (hasHorn)
        whale.Add(Shape::Cone(0.16f, 3.4f, 6), At({-6.6f, 0.25f, 0}, {0, 0, 86}), {vec3(1.3f, 1.25f, 1.1f), 0.7f});
    return whale.mesh;
}

/// Adds whales that leap out of the water one after the other, and the rings they leave on the water.
void AddWhales(std::vector<Piece>& pieces, bool hasHorn, const std::vector<vec3>& places, float size) {
    Piece whales{.name = "whale",
                 .mesh = Whale(hasHorn),
                 .look = {.base = Mix(Role::Decor, Role::Ground, 0.4f), .glow = Role::Accent, .rim = 0.9f, .fog = 0.3f},
                 .spots = {},
                 .motion = MotionKind::Leap};
    // The rings have no mesh, just two glows that lie on the water.
    Piece rings{.name = "splash",
                .spots = {},
                .glows = {{{0, 0.1f, 0}, {5, 0, 0}, {0, 0, 3.4f}, Role::RoadEdge, 0.5f, GlowShape::Ring},
                          Glow::Lying({0, 0.1f, 0}, {6, 4}, Role::SkyBottom, 0.4f)},
                .motion = MotionKind::Splash};
    // Heights in `places` count from the water. Each place gives two whales and four rings, so
    // three narwhals make 6 and 12 spots.
    for (const vec3& place : places)
        for (const Spot& spot : OnBothSides(place + vec3(0, waterHeight, 0), size)) {
            whales.spots.push_back(spot);
            for (const float end : {1.0f, -1.0f}) { // where the whale leaves the water, and where it dives back in
                Spot ring = spot;
                // The sign of x makes `end` = 1 the side away from the road on both sides: 50 +
                // leapReach on the right, -50 - leapReach on the left. This fits the mirrored
                // whale, which swims towards the road. The reach doesn't grow with `size`.
                ring.place.x += leapReach * end * std::copysign(1.0f, spot.place.x);
                rings.spots.push_back(ring);
            }
        }
    pieces.push_back(Rare(std::move(whales)));
    pieces.push_back(Rare(std::move(rings)));
}

} // namespace

namespace Visitors {

void AddWhale(std::vector<Piece>& pieces) { AddWhales(pieces, false, {{50, 0, 0}}, 2.3f); }

// The places are 16 and 18 units apart along the road, so the three don't leap side by side.
void AddNarwhals(std::vector<Piece>& pieces) { AddWhales(pieces, true, {{46, 0, 0}, {55, 0, 16}, {44, 0, 34}}, 1.5f); }

/// Adds a dragon made of paper lanterns. Its body follows the head.
void AddLanternDragon(std::vector<Piece>& pieces) {
    const Paint paper = Mix(Role::Accent, Colours::white, 0.25f);
    // Turns from pale at the bottom to a deeper orange at the top. At y = 0, `up` is 0.5 and the
    // colour is (1, 0.77, 0.63); the clamp takes hold beyond y = 1.25 and -1.25.
    const auto warm = [](vec3 place, vec3) {
        const float up = glm::clamp(0.5f + 0.4f * place.y, 0.0f, 1.0f);
        return vec4(1, 0.92f - 0.3f * up, 0.84f - 0.42f * up, 1);
    };
    MeshBuilder head;
    head.Add(Shape::RoundedBox({1.7f, 1.3f, 2.2f}, 0.4f, 2), mat4(1), warm);
    head.Add(Shape::RoundedBox({1.2f, 0.5f, 1.3f}, 0.2f, 1), At({0, -0.2f, 1.5f}), warm);
    for (const float side : {-1.0f, 1.0f}) {
        // The horns lean back, away from the snout at +z, and slightly outwards.
        head.Add(Shape::Cone(0.2f, 1.9f, 6), At({0.55f * side, 1.1f, -0.9f}, {-50, 0, -14 * side}),
                 {vec3(1, 0.95f, 0.7f), 1});
        head.Add(Shape::Sphere(0.24f, 8, 6), At({0.62f * side, 0.42f, 0.95f}), {vec3(0.25f, 0.12f, 0.2f), 1});
    }
    MeshBuilder bead;
    bead.Add(Shape::Sphere(0.8f, 10, 8), At(vec3(0), vec3(0), {0.9f, 1, 1.15f}), warm);
    bead.Add(Shape::Cone(0.22f, 0.8f, 4), At({0, 1, -0.1f}, {-30, 0, 0}), {vec3(1, 0.95f, 0.7f), 1});

    const Look look = NearLook(paper, 0, 0.5f);
    Piece front{.name = "dragon's head",
                .mesh = head.mesh,
                .look = look,
                .spots = {},
                .glows = {Glow::Upright({0, 0, 0.5f}, vec2(4.4f), Role::Accent, 0.5f)},
                .motion = MotionKind::Lead,
                .response = {.beat = 0.5f}};
    Piece body{.name = "dragon's body",
               .mesh = bead.mesh,
               .look = look,
               .spots = {},
               .glows = {Glow::Upright(vec3(0), vec2(2.4f), Role::Accent, 0.3f)},
               .motion = MotionKind::Follow,
               .response = {.beat = 0.5f}};
    for (const Spot& spot : OnBothSides({34, 19, 0}, 1.7f)) {
        front.spots.push_back({spot.place, vec3(0), vec3(spot.size.y)});
        // The beads all start at the head's place, and nothing but their size differs here. It
        // shrinks by 0.05 for each bead, from 1.7 * 0.95 = 1.615 for the first. It would reach
        // zero at i = 19, so `followers` has to stay below 20.
        for (size_t i = 0; i < followers; ++i)
            body.spots.push_back({spot.place, vec3(0), vec3(spot.size.y * (0.95f - 0.05f * float(i)))});
    }
    pieces.push_back(Rare(std::move(front)));
    pieces.push_back(Rare(std::move(body)));
}

/// Adds a flock of cranes that flies in a V.
void AddBirds(std::vector<Piece>& pieces) {
    MeshBuilder bird;
    const vec3 white(2.6f, 2.5f, 2.5f), dark(0.7f, 0.7f, 0.8f);
    bird.Add(Shape::Capsule(0.2f, 1, 8, 4), At(vec3(0), {90, 0, 0}), {white, 0.2f});
    bird.Add(Shape::Cone(0.1f, 1.3f, 5), At({0, 0.1f, 1.3f}, {84, 0, 0}), {white, 0.2f});
    bird.Add(Shape::Cone(0.09f, 1.1f, 5), At({0, 0, -1.2f}, {-92, 0, 0}), dark);
    for (const float side : {-1.0f, 1.0f}) {
        const std::vector<vec3> front{{0, 0.1f, 0.45f}, {1.2f * side, 0.75f, 0.5f}, {2.7f * side, 1.1f, -0.1f}},
            back{{0, 0.1f, -0.4f}, {1.2f * side, 0.7f, -0.45f}, {2.7f * side, 1.08f, -0.5f}};
        // A ribbon's front depends on the direction of its lines, and the left wing's lines run
        // the other way. Swapping them makes both wings face down; with a fixed order one would
        // face up. Of the points at 0, 1.2 and 2.7, just the last is beyond 2, so only the wing
        // tips are dark.
        bird.Add(side > 0 ? Shape::Ribbon(back, front) : Shape::Ribbon(front, back), mat4(1),
                 [&](vec3 place, vec3) { return vec4(std::abs(place.x) > 2 ? dark : white, 0.2f); });
    }
    Piece flock{.name = "cranes",
                .mesh = bird.mesh,
                .look = NearLook(Mix(Role::Fog, Colours::white, 0.4f), 0.4f, 0.6f),
                .spots = {},
                .motion = MotionKind::Fly};
    for (const Spot& spot : OnBothSides({34, 22, 0}, 1.5f))
        for (int i = -3; i <= 3; ++i) {
            // The crane with i = 0 leads. Those with i = 3 and -3 fly 15.6 to the side, 1.8 higher
            // and 10.2 behind it.
            const auto back = float(std::abs(i));
            flock.spots.push_back(
                {spot.place + vec3(5.2f * float(i), 0.6f * back, -3.4f * back), vec3(0), vec3(spot.size.y)});
        }
    pieces.push_back(Rare(std::move(flock)));
}

/// Adds a lit night train on a bridge next to the road. It comes towards the ball.
void AddTrain(std::vector<Piece>& pieces) {
    constexpr float length = 13, sideDistance = 28, height = 12, girderLength = 34;
    const auto wagon = [](bool isFront) {
        MeshBuilder car;
        // The body is 0.7 shorter than `length`, which leaves a gap between wagons.
        car.Add(Shape::RoundedBox({3.4f, 4, length - 0.7f}, 0.5f, 2), At({0, 2.7f, 0}), vec3(1, 1.1f, 1.35f));
        car.Add(Shape::Box({3.5f, 0.3f, length - 1}), At({0, 1.5f, 0}), {vec3(1, 0.8f, 0.6f), 0.8f});
        // The walls are at 3.4 / 2 = 1.7, so windows at 1.72 stand just outside them. Six windows
        // run from z = -4.9 to 4.85.
        for (const float side : {-1.0f, 1.0f})
            for (int i = 0; i < 6; ++i)
                car.Add(Shape::Flat(Outlines::RoundedRectangle({1.4f, 1.3f}, 0.2f, 2)),
                        At({1.72f * side, 3.2f, -4.9f + 1.95f * float(i)}, {0, -90 * side, 0}),
                        {vec3(1, 0.95f, 0.84f), 1});
        if (isFront) {
            car.Add(Shape::Flat(Outlines::RoundedRectangle({2.5f, 1.3f}, 0.3f, 2)),
                    At({0, 3.4f, -length / 2 + 0.3f}, {0, 180, 0}), {vec3(0.9f, 0.95f, 1), 0.8f});
            for (const float side : {-1.0f, 1.0f})
                car.Add(Shape::Sphere(0.3f, 8, 6), At({1.1f * side, 1.9f, -length / 2 + 0.3f}), {1, 1});
        }
        return car.mesh;
    };
    const Look look = NearLook(Mix(Role::Accent, Colours::white, 0.35f), 0.3f, 0.7f);
    // The two glows sit in front of the lamps, which have the same x and y and are at z = -6.2.
    // Move both together.
    Piece engine{.name = "engine",
                 .mesh = wagon(true),
                 .look = look,
                 .spots = {},
                 .glows = {Glow::Upright({1.1f, 1.9f, -7}, vec2(2.6f), Colours::white, 0.7f),
                           Glow::Upright({-1.1f, 1.9f, -7}, vec2(2.6f), Colours::white, 0.7f)},
                 .motion = MotionKind::Approach};
    Piece wagons{.name = "wagon", .mesh = wagon(false), .look = look, .spots = {}, .motion = MotionKind::Approach};
    // The engine is i = 0, the nearest to the ball, and eight wagons follow at larger z. Their
    // spots are 13 / approachSpeed apart rather than 13, because these pieces also move by
    // themselves.
    for (const Spot& spot : OnBothSides({sideDistance, waterHeight + height, 0}))
        for (int i = 0; i < 9; ++i)
            (i ? wagons : engine).spots.push_back({spot.place + vec3(0, 0, length / approachSpeed * float(i))});
    MeshBuilder span;
    // The deck is 0.9 thick and centred 0.45 below `height`, so its top is exactly where the
    // train's spots are. The pillars reach from the water up to the same height.
    span.Add(Shape::Box({3, 0.9f, girderLength}), At({0, height - 0.45f, 0}), vec3(0.9f, 0.85f, 0.95f));
    for (const float side : {-1.2f, 1.2f})
        span.Add(Shape::Box({0.6f, height, 0.9f}), At({side, height / 2, 0}), vec3(0.8f, 0.75f, 0.85f));
    Piece bridge{.name = "railway bridge", .mesh = span.mesh, .look = NearLook(Role::Accent, 0.3f), .spots = {}};
    // Spans as long as their spacing join without gaps. Eight of them cover 272 units, starting
    // half a span before the engine's spot.
    for (const Spot& spot : OnBothSides({sideDistance, waterHeight, 0}))
        for (int i = 0; i < 8; ++i) bridge.spots.push_back({spot.place + vec3(0, 0, girderLength * float(i))});
    pieces.push_back(Rare(std::move(bridge)));
    pieces.push_back(Rare(std::move(engine)));
    pieces.push_back(Rare(std::move(wagons)));
}

/// Adds striped balloons whose flames flare up on the beat.
void AddBalloons(std::vector<Piece>& pieces) {
    constexpr int sides = 16;
    // Runs from the open mouth at the bottom to the closed top, where x is 0.
    const std::vector<vec2> profile{{0.5f, -3.6f}, {1.5f, -2.6f}, {2.9f, -0.6f}, {3.3f, 1},
                                    {2.8f, 2.6f},  {1.5f, 3.7f},  {0, 4.1f}};
    MeshBuilder balloon;
    balloon.Add(Shape::Lathe(profile, sides), mat4(1), [](vec3 place, vec3) {
        // Makes eight stripes, each two sides wide. Corners lie at multiples of 0.5 here, so
        // adding 0.25 keeps them off whole numbers, where rounding could change their colour. Both
        // ends of the angle's range, 0.25 and 8.25, give even stripes, so the seam doesn't show.
        // That needs `sides` to be a multiple of 4.
        const int stripe = int(std::floor((std::atan2(place.z, place.x) / 6.2832f + 0.5f) * sides / 2 + 0.25f));
        // Brightest near the flame: about 0.94 at the mouth and 0.25 at the top.
        const float glow = 0.62f - 0.09f * place.y;
        return vec4(stripe % 2 ? vec3(1, 0.93f, 0.86f) : vec3(1, 0.56f, 0.5f), glow);
    });
    balloon.Add(Shape::RoundedBox({1, 0.9f, 1}, 0.15f, 1), At({0, -5.6f, 0}), vec3(1.5f, 1, 0.8f));
    for (const float x : {-0.45f, 0.45f})
        balloon.Add(Shape::Box({0.05f, 1.8f, 0.05f}), At({x, -4.4f, -0.45f}), vec3(1.3f, 1, 0.9f));
    Piece piece{.name = "balloon",
                .mesh = balloon.mesh,
                .look = NearLook(Mix(Role::Accent, Colours::white, 0.3f), 0.5f, 0.6f),
                .spots = {},
                .glows = {Glow::Upright({0, -3.4f, -0.5f}, vec2(2.2f), Colours::gold, 0.7f)},
                .motion = MotionKind::Drift,
                .response = {.beat = 1},
                .reflection = 0.3f};
    // Each vec4 holds an offset and a size. The sign of x mirrors the offsets, so the second
    // balloon is further from the road on both sides, at 42 or -42.
    for (const Spot& spot : OnBothSides({27, 17, 0}, 1.5f))
        for (const vec4& one : {vec4(0, 0, 0, 1), vec4(15, 9, 34, 0.9f), vec4(-4, 14, 62, 0.8f)})
            piece.spots.push_back({spot.place + vec3(one.x * std::copysign(1.0f, spot.place.x), one.y, one.z),
                                   {0, 40 * one.x, 0},
                                   vec3(spot.size.y * one.w)});
    pieces.push_back(Rare(std::move(piece)));
}

/// Adds an airship with lights along both sides that show the tones of the song.
void AddAirship(std::vector<Piece>& pieces) {
    MeshBuilder ship;
    const std::vector<vec3> line{{0, 0, -9}, {0, 0, -7}, {0, 0, -2}, {0, 0, 4}, {0, 0, 9}};
    const std::vector<float> girth{0.7f, 2.1f, 2.9f, 2.4f, 0.5f};
    ship.Add(Shape::TaperedTube(line, girth, 14, 16), mat4(1),
             [](vec3, vec3 normal) { return vec4(vec3(1.5f, 1.35f, 1.45f) * (0.85f + 0.25f * normal.y), 0.08f); });
    // The right-hand matrix is applied first and lays the fin's outline along the ship, from z = 6
    // to 9. The left one then turns it around the hull.
    for (const float turn : {0.0f, 90.0f, 180.0f, 270.0f})
        ship.Add(Shape::Prism({{0, 0}, {2.7f, 0.4f}, {2.7f, 2.2f}, {0, 3}}, 0.12f),
                 At({0, 0, 6}, {0, 0, turn}) * At(vec3(0), {90, 0, 0}), vec3(1.9f, 1, 0.95f));
    ship.Add(Shape::RoundedBox({1.2f, 1, 4}, 0.3f, 1), At({0, -3.1f, -1}), {vec3(1, 0.9f, 0.75f), 0.7f});
    Piece piece{.name = "airship",
                .mesh = ship.mesh,
                .look = NearLook(Role::Accent, 0.5f, 0.6f),
                .spots = {},
                .motion = MotionKind::Drift,
                .response = {.tone = 2.4f}};
    constexpr int lights = 12;
    for (int i = 0; i < lights; ++i) {
        // The lights run from z = -6 to 5. Their distance from the middle follows the hull: 3 at z
        // = 0, but 2.28 at z = -6.
        const float z = -6 + float(i);
        for (const float side : {-1.0f, 1.0f})
            piece.glows.push_back(Glow::Upright({side * (3 - 0.02f * z * z), 0, z}, vec2(0.8f), Role::Accent, 0.9f));
    }
    for (const Spot& spot : OnBothSides({28, 25, 0}, 1.5f))
        piece.spots.push_back({spot.place, {0, -20 * std::copysign(1.0f, spot.place.x), 0}, vec3(spot.size.y)});
    pieces.push_back(Rare(std::move(piece)));
}

} // namespace Visitors
