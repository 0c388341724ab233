/*
 * Defines the balls that can be chosen by name and how each is built. The Add functions draw onto
 * a BallBuilder, Plain wraps one of them into a function that returns a BallShape with a single
 * part, and the characters bring functions of their own. The table `models` ties a name to such a
 * function and to its pose, halo and size. BallShape::Named looks a name up there, builds the
 * shape and copies these settings onto it, and Balls::Names lists the names in the same order.
 */
#include "world/shapes/Balls.h"

#include "world/shapes/BallBuilder.h"
#include "world/shapes/Characters.h"

#include <algorithm>

namespace {

constexpr float radius = Balls::radius;
const vec3 white = Colours::white, pearl = Rgb(0xE9ECFB), cyan = Rgb(0x36D6FF), violet = Rgb(0x6B4DE6),
           gold = Colours::gold, mint = Rgb(0x4EE6A8), coral = Rgb(0xFF8F7A), deep = Rgb(0x2A2560),
           lilac = Rgb(0xB9A8FF), dark = Rgb(0x1B1838);

/// Returns the radius of the ball's cross-section at a height.
float RadiusAt(float height) { return std::sqrt(radius * radius - height * height); }

/// Adds a ball that is white above and cyan below. Three blue bands show how it spins.
void AddPearl(BallBuilder& ball) {
    const auto shade = [](vec3 place, vec3) {
        // The blend runs from the bottom of the ball to its top. It is cyan at the very bottom,
        // about 74 percent white at the equator and fully white from 0.48 radii above it.
        const float t = glm::smoothstep(0.02f, 0.74f, 0.5f + 0.5f * place.y / radius);
        return vec4(0.4f + 0.6f * t, 0.84f + 0.16f * t, 1, 0.58f);
    };
    const Tint band(Rgb(0x1FB6F2), 1);
    ball.Add(Shape::Sphere(radius, 32, 22), mat4(1), shade);
    ball.Add(Shape::Ring(radius * 0.99f, 0.065f, 8, 44), At(vec3(0), {90, 0, 0}), band);
    // At 0.93 radii from the equator the ball's cross-section is 0.37 radii, so rings of 0.4 lie
    // closely around it.
    for (const float end : {-0.93f, 0.93f})
        ball.Add(Shape::Ring(radius * 0.4f, 0.045f, 8, 24), At({0, end * radius, 0}, {90, 0, 0}), band);
}

/// Adds a blue ball with three waves running around it.
void AddTide(BallBuilder& ball) {
    ball.AddSphere(radius, Rgb(0x2F6FE0)).AddBand({0, 62}, Rgb(0xBFEFFF));
    struct Wave {
        float height, thickness, start;
        vec3 colour;
    };
    for (const Wave& wave :
         {Wave{0.43f, 0.075f, 0, white}, {0.1f, 0.06f, 1.2f, cyan}, {-0.22f, 0.05f, 2.2f, Rgb(0x7FB4FF)}}) {
        std::vector<vec3> path;
        // Each point of a circle gets a height first and then the radius of the ball at that
        // height, so the wave stays on the surface. Five whole crests fit around the ball, and
        // because 5 is an integer the end of the path meets its start.
        for (const vec2& out : Outlines::Circle(1, 40)) {
            const float height = wave.height + 0.085f * std::sin(5 * std::atan2(out.y, out.x) + wave.start);
            path.emplace_back(out.x * RadiusAt(height), height, out.y * RadiusAt(height));
        }
        ball.Add(Shape::Tube(path, wave.thickness, 6, 80, true), mat4(1), {wave.colour, 0.55f});
    }
}

/// Adds a moon with two-tone craters.
void AddMoon(BallBuilder& ball) {
    const vec3 ground = Rgb(0xD9DBEE);
    ball.AddSphere(radius, ground);
    // x and y are the bearing of a crater and z is its radius, all in degrees.
    for (const vec3& crater :
         {vec3(-28, 22, 19), vec3(22, -12, 13), vec3(38, 34, 9), vec3(-8, -34, 10), vec3(-52, -14, 8), vec3(8, 52, 7),
          vec3(62, 4, 11), vec3(150, 20, 18), vec3(200, -20, 12)}) {
        ball.AddPatch({crater.x, crater.y}, crater.z, ground * 0.8f);
        // The floor of the crater is smaller and shifted down to the right, which leaves a wider
        // rim at the upper left. For the first crater it has a radius of 15.6 at (-26.1, 19.7)
        // inside one of 19 at (-28, 22). Its height of 1.010 lifts it above the default 1.008 of
        // the patch under it.
        ball.AddPatch({crater.x + 0.1f * crater.z, crater.y - 0.12f * crater.z}, 0.82f * crater.z, Rgb(0xB3B7D6),
                      {.height = 1.010f});
    }
}

void AddRecord(BallBuilder& ball) {
    ball.Add(Shape::Cylinder(1, 1, 0.3f, 48), At(vec3(0), {90, 0, 0}), [](vec3, vec3 normal) {
        // The disc is turned to face along z, so a small z in the normal means the outer edge and
        // a large one means a face.
        return std::abs(normal.z) < 0.5f ? vec4(0.2f, 0.18f, 0.4f, 0.3f) : vec4(0.42f, 0.38f, 0.72f, 0.5f);
    });
    for (const float side : {-1.0f, 1.0f}) {
        const auto addLabel = [&](float size, float height, const Tint& tint) {
            ball.Add(Shape::Cylinder(size, size, 0.02f, 28), At({0, 0, side * height}, {90, 0, 0}), tint);
        };
        // The faces are at 0.15, so the grooves at 0.152 show just above them.
        for (const float groove : {0.56f, 0.68f, 0.8f, 0.92f})
            ball.Add(Shape::Ring(groove, 0.012f, 4, 48), At({0, 0, side * 0.152f}), {vec3(0.46f, 0.42f, 0.78f), 0.6f});
        // The labels are 0.02 thick and end at 0.165, 0.175 and 0.185. Each smaller one therefore
        // stands 0.01 in front of the larger one and is not hidden by it.
        addLabel(0.44f, 0.155f, {coral, 0.35f});
        addLabel(0.27f, 0.165f, BallBuilder::Shaded(pearl));
        addLabel(0.07f, 0.175f, BallBuilder::Shaded(dark));
    }
}

/// Adds a ribbed paper lantern, brightest in the middle.
void AddLantern(BallBuilder& ball) {
    ball.Add(Shape::Sphere(radius, 32, 22), At(vec3(0), vec3(0), {1, 0.92f, 1}), [](vec3 place, vec3) {
        const float middle = 1 - std::abs(place.y / radius);
        return vec4(1, 0.62f + 0.26f * middle, 0.42f + 0.3f * middle, 0.85f);
    });
    // The ribs take their radius from the round ball and their height from the squashed one, so
    // they follow the flattened skin. The factor 1.003 keeps them just outside it.
    for (const float height : {-0.62f, -0.38f, -0.12f, 0.12f, 0.38f, 0.62f})
        ball.Add(Shape::Ring(RadiusAt(height) * 1.003f, 0.014f, 5, 40), At({0, height * 0.92f, 0}, {90, 0, 0}),
                 {vec3(0.85f, 0.38f, 0.26f), 0.7f});
    for (const float end : {-0.82f, 0.82f})
        ball.Add(Shape::Cylinder(0.3f, 0.3f, 0.12f, 20), At({0, end, 0}), BallBuilder::Shaded(Rgb(0x5A2B4A)));
    ball.Add(Shape::Ring(0.11f, 0.022f, 6, 18), At({0, 0.98f, 0}), BallBuilder::Shaded(gold));
    ball.Add(Shape::Cylinder(0.05f, 0.09f, 0.22f, 8), At({0, -0.98f, 0}), BallBuilder::Shaded(coral));
}

void AddRegatta(BallBuilder& ball) {
    const vec3 colours[] = {white, cyan, white, violet, white, coral};
    for (int i = 0; i < 6; ++i) ball.AddStripe({60 * float(i), 60 * float(i + 1)}, colours[i]);
    // The six stripes all meet in a point at each end. These caps lie higher, at 1.012 against
    // 1.004 radii, and cover it.
    for (const float end : {-90.0f, 90.0f}) ball.AddPatch({0, end}, 17, white, {.height = 1.012f});
}

/// Adds a ball of yarn, wound in three directions, with a loose end.
void AddYarn(BallBuilder& ball) {
    const vec3 threads[] = {Rgb(0x9B82F5), Rgb(0x7A5BE8), Rgb(0xB6A4FA)};
    ball.Add(Shape::Sphere(radius * 0.93f, 20, 14), mat4(1), BallBuilder::Shaded(threads[1]));
    // Winds parallel rings around one axis: each is moved along the axis first, and then all are
    // turned together.
    const auto wind = [&](vec3 turn, const std::vector<float>& heights, float size, float thickness, int first) {
        for (const float height : heights)
            ball.Add(Shape::Ring(RadiusAt(height) * size, thickness, 6, 28), At(vec3(0), turn) * At({0, 0, height}),
                     BallBuilder::Shaded(threads[(first + int(std::round(height * 9)) + 20) % 3], 0.24f));
    };
    // The first winding covers the whole ball. The other two have fewer rings and a larger size,
    // 0.975 and 0.99 instead of 0.93, so they lie on top of it.
    wind({62, 0, 0}, {-0.72f, -0.54f, -0.36f, -0.18f, 0, 0.18f, 0.36f, 0.54f, 0.72f}, 0.93f, 0.098f, 0);
    wind({20, 58, 0}, {-0.26f, -0.08f, 0.1f}, 0.975f, 0.092f, 1);
    wind({28, -38, 0}, {0.16f, 0.34f}, 0.99f, 0.09f, 2);
    const std::vector<vec3> end{
        {0.2f, -0.86f, -0.5f}, {0.7f, -0.93f, -0.75f}, {1.15f, -0.95f, -0.45f}, {1.35f, -0.93f, -0.8f}};
    ball.Add(Shape::Tube(end, 0.06f, 6, 16), mat4(1), BallBuilder::Shaded(threads[2]));
}

/// Adds a drum held together by a golden cord.
void AddDrum(BallBuilder& ball) {
    ball.Add(Shape::Cylinder(0.84f, 0.84f, 1.05f, 40), mat4(1), BallBuilder::Shaded(Rgb(0x2C7FD6)));
    for (const float side : {-1.0f, 1.0f}) {
        ball.Add(Shape::Cylinder(0.89f, 0.89f, 0.17f, 40), At({0, side * 0.5f, 0}), BallBuilder::Shaded(pearl));
        // The hoop ends at 0.585 and the skin at 0.61, so the skin stands out a little.
        ball.Add(Shape::Cylinder(0.78f, 0.78f, 0.04f, 40), At({0, side * 0.59f, 0}), {vec3(1, 0.95f, 0.86f), 0.4f});
    }
    const Outline corners = Outlines::Circle(0.86f, 24);
    // Even knots are at the top and odd ones at the bottom, which makes the cord zigzag. The
    // number of knots has to be even: knot 24 is knot 0 again and closes the cord.
    const auto knot = [&](size_t i) { return vec3(corners[i % 24].x, i % 2 ? -0.41f : 0.41f, corners[i % 24].y); };
    for (size_t i = 0; i < 24; ++i)
        ball.Add(Shape::Tube(std::vector<vec3>{knot(i), knot(i + 1)}, 0.022f, 5, 1), mat4(1), {gold, 0.5f});
}

/// Adds a striped planet with two rings, visible from above and below.
void AddRinged(BallBuilder& ball) {
    ball.AddSphere(radius * 0.74f, Rgb(0xF0B8A0));
    for (const Arc& stripe : {Arc{40, 54}, {92, 108}}) ball.AddBand(stripe, Rgb(0xFBD9C0), radius * 0.745f);
    for (const Arc& stripe : {Arc{66, 76}, {122, 130}}) ball.AddBand(stripe, Rgb(0xD98C8C), radius * 0.745f);
    // The rings are flat shapes, so each is added twice, turned in opposite directions. The copies
    // are 0.004 apart, and the upper one is brighter.
    for (const float side : {-1.0f, 1.0f}) {
        const mat4 lying = At({0, side * -0.002f, 0}, {90 * side, 0, 0});
        // The planet has only 0.74 radii, which leaves a gap between it and the hole of 0.92 in
        // the inner ring.
        ball.Add(Shape::Frame(Outlines::Circle(1.16f, 60), Outlines::Circle(0.92f, 60)), lying,
                 {lilac, side < 0 ? 0.7f : 0.55f});
        ball.Add(Shape::Frame(Outlines::Circle(1.34f, 60), Outlines::Circle(1.2f, 60)), lying,
                 {cyan, side < 0 ? 0.8f : 0.6f});
    }
}

void AddMelon(BallBuilder& ball) {
    const vec3 stripe = Rgb(0x24704F);
    ball.AddSphere(radius, Rgb(0x56B87E)).AddPatch({0, 90}, 12, stripe, {.height = 1.01f});
    // Nine steps of 40 degrees close the circle. The second one, for example, has its dark stripe
    // from 40 to 53 and the thin light one from 62 to 66.
    for (int i = 0; i < 9; ++i) {
        const float start = 40 * float(i);
        ball.AddStripe({start, start + 13}, stripe, {6, 174})
            .AddStripe({start + 22, start + 26}, Rgb(0x8FDCA6), {14, 166});
    }
    ball.Add(Shape::Cylinder(0.035f, 0.06f, 0.26f, 7), At({0.03f, radius + 0.08f, 0}, {0, 0, -16}),
             BallBuilder::Shaded(Rgb(0x8A6B4A)));
    ball.Add(Shape::Sphere(0.2f, 12, 8), At({0.24f, radius + 0.06f, 0}, {0, 30, 12}, {1, 0.16f, 0.55f}),
             BallBuilder::Shaded(mint));
}

/// Adds a buoy with a lamp on top.
void AddBuoy(BallBuilder& ball) {
    const vec3 paint = Rgb(0xFF8A5C);
    // The painted bands are slightly larger than the white ball, 0.934 against 0.92 radii, so they
    // cover it.
    ball.AddSphere(radius * 0.92f, white)
        .AddBand({0, 46}, paint, radius * 0.934f)
        .AddBand({80, 116}, paint, radius * 0.934f);
    ball.Add(Shape::Cylinder(0.24f, 0.3f, 0.16f, 18), At({0, 0.86f, 0}), BallBuilder::Shaded(deep));
    ball.Add(Shape::Sphere(0.17f, 16, 10), At({0, 1, 0}), {Rgb(0xBFF6FF), 1});
    ball.Add(Shape::Ring(radius * 0.93f, 0.05f, 8, 44), At({0, -0.12f, 0}, {90, 0, 0}), BallBuilder::Shaded(deep));
}

void AddPrism(BallBuilder& ball) {
    // The colour depends on the normal alone, so faces in different directions stand apart. One
    // that points straight up gets (0.67, 0.94, 1), and one that points down (0.42, 0.58, 1).
    ball.Add(Shape::Icosahedron(radius * 1.08f), At(vec3(0), {12, 20, 8}), [](vec3, vec3 normal) {
        const float up = 0.5f + 0.5f * normal.y, right = 0.5f + 0.5f * normal.x;
        return vec4(0.42f + 0.5f * right * up, 0.58f + 0.36f * up, 1, 0.42f + 0.25f * up);
    });
}

/// Adds a sunrise between clouds: from violet through rose to gold, with a bright sun on both sides.
void AddDaybreak(BallBuilder& ball) {
    ball.Add(Shape::Sphere(radius, 32, 22), mat4(1), [](vec3 place, vec3) {
        const float up = 0.5f + 0.5f * place.y / radius;
        // The two blends overlap between 0.5 and 0.55, so no hard line shows. Below 0.2 the colour
        // is pure gold and above 0.95 pure violet.
        const vec3 low = glm::mix(Rgb(0xFFC46B), Rgb(0xFF8F9E), glm::smoothstep(0.2f, 0.55f, up));
        return vec4(glm::mix(low, Rgb(0x7A5BE8), glm::smoothstep(0.5f, 0.95f, up)), 0.6f);
    });
    // The second round repeats everything behind the ball, so a sun also comes past when the ball
    // has turned halfway.
    for (const float side : {0.0f, 180.0f}) {
        ball.AddPatch({side, 2}, 23, Rgb(0xFFF3C8), {.glow = 1});
        // The clouds lie at 1.014 radii, above the sun's 1.008, and hide its lower part.
        for (const vec3& cloud : {vec3(-16, -12, 13), vec3(2, -16, 17), vec3(22, -13, 12)})
            ball.AddPatch({side + cloud.x, cloud.y}, cloud.z, white, {.height = 1.014f, .glow = 0.8f});
    }
    ball.Add(Shape::Ring(radius * 0.995f, 0.03f, 6, 44), At({0, -0.38f, 0}, {90, 0, 0}, {0.9f, 0.9f, 1}), {gold, 1});
}

/// Adds a mirror ball. Some of its mirrors are always bright.
void AddMirror(BallBuilder& ball) {
    // This darker ball shows through the gaps between the mirrors.
    ball.Add(Shape::Sphere(radius * 0.97f, 24, 16), mat4(1), BallBuilder::Shaded(Rgb(0x37327A)));
    const int rows = 13;
    for (int row = 0; row < rows; ++row) {
        // A row is 180 / 13 degrees high, and 6 percent of it stays free at each edge.
        const Arc down{180 * (float(row) + 0.06f) / float(rows), 180 * (float(row) + 0.94f) / float(rows)};
        // Rows near the poles are shorter and get fewer mirrors, so that these stay about equally
        // wide. The middle row has 26 and the second one 9. The first would get 3 and is raised to
        // 5.
        const int fields = std::max(5, int(std::round(26 * std::sin(glm::radians((down.from + down.to) / 2)))));
        for (int i = 0; i < fields; ++i) {
            const float width = 360 / float(fields), from = width * float(i);
            // Spreads the bright mirrors without a random source. As 7 and 11 have no common
            // factor, any 11 neighbours in a row take all values from 0 to 10 once, so three of
            // them are bright.
            const int spark = (i * 7 + row * 5) % 11;
            const vec3 tints[] = {Rgb(0xDDE6FF), Rgb(0xB9C6F2), Rgb(0x9FB0EA), Rgb(0xC9BDF6)};
            const vec3 colour = spark == 0   ? white
                                : spark == 4 ? Rgb(0x8FE9FF)
                                : spark == 8 ? Rgb(0xFFC9E6)
                                             : tints[(i + row) % 4];
            // 0, 4 and 8, the values with a colour of their own, are also the ones divisible by 4,
            // so they get the strong glow of 0.92. The others get 0.22 to 0.32.
            ball.Add(Shape::Faceted(
                         Shape::SpherePart(radius * 1.01f, {from + 0.07f * width, from + 0.93f * width}, down, 1, 1)),
                     mat4(1), {colour, spark % 4 == 0 ? 0.92f : 0.22f + 0.05f * float(spark % 3)});
        }
    }
}

/// Adds a snail shell, striped near its centre. Its opening shines like mother-of-pearl.
void AddShell(BallBuilder& ball) {
    constexpr int points = 40;
    constexpr float turns = 2.6f, growth = 0.118f; // growth of the radius per radian, as a logarithm
    std::vector<vec3> path;
    std::vector<float> radii;
    const float last = 2 * glm::pi<float>() * turns;
    for (int i = 0; i <= points; ++i) {
        // `size` is 1 at the opening and about 0.15 at the centre, and a full turn makes it 2.1
        // times as large.
        const float angle = last * float(i) / points, size = std::exp(growth * (angle - last));
        path.emplace_back(0, 0.62f * size * std::sin(angle) + 0.08f, 0.62f * size * std::cos(angle) + 0.14f);
        // Path and tube grow by the same factor, so the shell has the same proportions everywhere.
        // The tube is thick enough for neighbouring turns to overlap, which leaves no holes
        // between them.
        radii.push_back(0.47f * size);
    }
    const auto shade = [=](vec3 place, vec3 normal) {
        // Measures from the centre of the spiral, so 0.14 and 0.08 must match the offsets in the
        // path above.
        const vec2 from(place.z - 0.14f, place.y - 0.08f);
        const float out = glm::length(from), angle = std::atan2(from.y, from.x);
        // There are 11 stripes around the centre, and because that is an integer they join where
        // the angle jumps from pi to -pi. The edges of the second smoothstep are in falling order,
        // so it is 1 up to 0.6 and 0 from 0.98 on, which keeps the stripes away from the outer
        // parts.
        const float stripe = glm::smoothstep(0.1f, 0.5f, std::sin(11 * angle + 5 * out)) *
                             glm::smoothstep(0.98f, 0.6f, out + 0.25f * std::abs(place.x));
        const vec3 colour = glm::mix(Rgb(0xFFF1DF), Rgb(0xE88A6A), stripe);
        return vec4(colour * (0.86f + 0.18f * normal.y), 0.26f);
    };
    ball.Add(Shape::TaperedTube(path, radii, 16, 110), At(vec3(0), vec3(0), {1.5f, 1, 1}), shade);
    // The last point of the path is the middle of the opening, and a flattened sphere closes the
    // tube there.
    ball.Add(Shape::Sphere(0.4f, 16, 10), At(path.back() * vec3(0, 1, 1), vec3(0), {1.4f, 0.2f, 0.95f}),
             {Rgb(0xFFD3DA), 0.75f});
}

// Taking the function as a template argument gives each ball its own plain function, which fits
// into Model::make without a capture. The part has its joint at the centre of the ball.
template <void (*add)(BallBuilder&)>
BallShape Plain() {
    BallBuilder ball;
    add(ball);
    return {.parts = {ball.Part("body")}};
}

// An entry may stop early, and the fields it leaves out keep these defaults.
struct Model {
    std::string_view name;
    BallShape (*make)();
    vec3 pose{0};
    vec3 halo = Colours::ballHalo;
    float ornamentSize = 1;
    bool isFlat = false;
};

// The first entry stands in for unknown names, and the order is also that of Balls::Names.
const Model models[] = {
    {"pearl", Plain<AddPearl>, {-20, 0, -24}},
    {"tide", Plain<AddTide>, {0, 0, 12}, Colours::ballHalo, 1.04f},
    {"moon", Plain<AddMoon>, {}, lilac},
    {"record", Plain<AddRecord>, {-6, 32, 10}, Colours::ballHalo, 1.1f, true},
    {"lantern", Plain<AddLantern>, {}, Rgb(0xFF9E6B), 1.08f},
    {"regatta", Plain<AddRegatta>, {-24, 0, -26}},
    {"yarn", Plain<AddYarn>, {}, Colours::ballHalo, 1.06f},
    {"drum", Plain<AddDrum>, {-26, 0, -14}, Colours::ballHalo, 1.08f},
    {"ringed", Plain<AddRinged>, {-20, 0, -22}, Colours::ballHalo, 1.42f},
    {"melon", Plain<AddMelon>, {-20, 0, -14}},
    {"buoy", Plain<AddBuoy>, {-14, 0, -10}, Colours::ballHalo, 1.06f},
    {"prism", Plain<AddPrism>, {}, lilac, 1.05f},
    {"daybreak", Plain<AddDaybreak>, {-8, 14, -8}, Rgb(0xFFC46B)},
    {"mirror", Plain<AddMirror>, {-16, 0, -12}, lilac},
    {"shell", Plain<AddShell>, {-6, 62, 0}, Rgb(0xFFC9B0)},
    {"penguin", Characters::Penguin, {0, 22, 0}},
    {"fox", Characters::Fox, {0, 24, 0}},
    {"owl", Characters::Owl, {0, 20, 0}},
    {"turtle", Characters::Turtle, {0, 30, 0}},
    {"whale", Characters::Whale, {0, 30, 0}},
    {"cat", Characters::Cat, {0, 22, 0}},
    {"hedgehog", Characters::Hedgehog, {0, 34, 0}},
    {"octopus", Characters::Octopus, {4, 20, 0}},
    {"stag", Characters::Stag, {0, 26, 0}, Rgb(0x8DF5E0)},
};

} // namespace

BallShape BallShape::Named(std::string_view name) {
    const Model* model = std::ranges::find(models, name, &Model::name);
    // An unknown name gives the first model, the pearl, instead of an error.
    if (model == std::end(models)) model = models;
    BallShape ball = model->make();
    // These four are set after make(), so for them the table wins over whatever the function has
    // filled in.
    ball.pose = model->pose;
    ball.halo = model->halo;
    ball.ornamentSize = model->ornamentSize;
    ball.isFlat = model->isFlat;
    return ball;
}

Look BallShape::Surface() {
    // Base and glow are white because the colours of a ball are in the tints of its mesh.
    return {.base = vec3(1), .glow = vec3(1), .rim = 0.55f, .shine = 0.5f, .fog = 0, .hasNeutralLight = true};
}

std::vector<std::string_view> Balls::Names() {
    std::vector<std::string_view> names;
    // The views point at string literals in the table, so they stay valid after the call.
    for (const Model& model : models) names.push_back(model.name);
    return names;
}
