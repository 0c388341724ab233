#include "world/shapes/Characters.h"

#include "world/shapes/Toy.h"

namespace {

constexpr float radius = Balls::radius;
const vec3 white = Colours::white, dark = Rgb(0x1B1838), cheek = Rgb(0xFFB3B8), orange = Rgb(0xFFA24D);

/// Two parts, left and right, made by one function that is told the side.
template <class Build> // (Toy&, side)
void AddPair(BallSkin& skin, std::string_view left, std::string_view right, vec3 joint, Build build) {
    for (const float side : {-1.0f, 1.0f}) {
        Toy toy;
        build(toy, side);
        skin.parts.push_back(toy.Part(side < 0 ? left : right, joint * vec3(side, 1, 1)));
    }
}

/// A four-sided cone with a lighter one in front.
void AddEar(Toy& toy, Bearing at, vec3 outer, vec3 inner, float width, float height) {
    toy.Stick(at, 1.11f * radius, Shape::Cone(width, height, 4), Toy::Shaded(outer), vec3(1), {0, 45, 0});
    const float side = at.around < 0 ? -1 : 1;
    toy.Stick({at.around - 3 * side, at.up - 3}, 1.11f * radius, Shape::Cone(0.17f, 0.7f * height, 4),
              Toy::Shaded(inner), vec3(1), {0, 45, 0});
}

} // namespace

BallSkin Characters::Penguin() {
    const vec3 coat = Rgb(0x2B3576);
    Toy body;
    body.Ball(radius, coat).Spot({0, -22}, 42, white, {.height = 1.007f, .width = 0.92f});
    for (const float side : {-1.0f, 1.0f})
        body.Spot({side * 20, 16}, 21, white, {.height = 1.010f}).Spot({side * 42, 0}, 6.5f, cheek, {.height = 1.014f});
    body.Eyes({21, 17}, 0.105f).Stick({0, 3}, 1.06f * radius, Shape::Cone(0.13f, 0.3f, 10), Toy::Shaded(orange));
    body.Spot({180, -6}, 32, Rgb(0x3F4C9C), {.height = 1.007f, .width = 0.8f});
    body.Stick({180, -42}, 1.05f * radius, Shape::Cone(0.2f, 0.4f, 10), Toy::Shaded(coat), {1, 1, 0.6f});
    // headphones
    body.Add(Shape::Ring(0.96f, 0.055f, 8, 30, 180), At({0, 0.05f, 0.06f}), Toy::Shaded(Colours::roundPoint));
    for (const float side : {-0.97f, 0.97f})
        body.Add(Shape::Drum(0.25f, 0.25f, 0.17f, 20), At({side, 0.1f, 0.06f}, {0, 0, 90}),
                 {Colours::roundPoint, 0.5f});

    BallSkin skin{.parts = {body.Part("body")}};
    AddPair(skin, "left wing", "right wing", {0.85f, 0.15f, 0}, [&](Toy& wing, float side) {
        wing.Stick({side * 96, -4}, radius, Shape::Sphere(0.36f, 14, 10), Toy::Shaded(coat), {0.55f, 0.26f, 1.25f});
    });
    AddPair(skin, "left foot", "right foot", {0.3f, -0.8f, -0.2f}, [](Toy& foot, float side) {
        foot.Add(Shape::Sphere(0.22f, 12, 8), At({side * 0.3f, -0.88f, -0.34f}, vec3(0), {1, 0.36f, 1.35f}),
                 Toy::Shaded(orange));
    });
    return skin;
}

BallSkin Characters::Fox() {
    const vec3 fur = Rgb(0xF08A52);
    Toy body;
    body.Ball(radius, fur);
    for (const float side : {-1.0f, 1.0f}) body.Spot({side * 34, -16}, 30, white, {.height = 1.006f});
    body.Spot({0, -38}, 34, white, {.height = 1.007f}).Spot({0, 34}, 16, fur, {.height = 1.009f}).Eyes({23, 10}, 0.1f);
    body.Stick({0, -6}, radius, Shape::Sphere(0.1f, 12, 8), Toy::Shaded(dark), {1, 0.8f, 1});

    BallSkin skin{.parts = {body.Part("body")}};
    AddPair(skin, "left ear", "right ear", {0.3f, 0.7f, -0.35f},
            [&](Toy& ear, float side) { AddEar(ear, {side * 36, 56}, fur, Rgb(0x3A2148), 0.27f, 0.56f); });
    Toy tail;
    tail.Stick({150, -8}, 1.25f * radius, Shape::Sphere(0.36f, 16, 12), Toy::Shaded(fur), {1, 1.55f, 1});
    tail.Stick({150, -8}, 1.62f * radius, Shape::Sphere(0.24f, 14, 10), Toy::Shaded(white), {1, 1.3f, 1});
    skin.parts.push_back(tail.Part("tail", Bearing{150, -8}.Direction() * radius));
    return skin;
}

BallSkin Characters::Owl() {
    const vec3 coat = Rgb(0x7C6AD0), light = Rgb(0xC9BDF6);
    Toy body;
    body.Ball(radius, coat).Spot({0, -34}, 38, light);
    // speckles on the belly, in rows
    for (const Bearing& speckle : {Bearing{-17, -20},
                                   {0, -20},
                                   {17, -20},
                                   {-34, -32},
                                   {-17, -32},
                                   {0, -32},
                                   {17, -32},
                                   {34, -32},
                                   {-17, -44},
                                   {0, -44},
                                   {17, -44}})
        body.Spot(speckle, 4.6f, coat, {.height = 1.012f});
    for (const float side : {-1.0f, 1.0f}) {
        body.Spot({side * 25, 18}, 25, light, {.height = 1.010f}).Spot({side * 25, 18}, 18, white, {.height = 1.016f});
        body.Stick({side * 24, 18}, radius, Shape::Sphere(0.145f, 16, 10), Toy::Shaded(dark, 0.05f), {1, 0.5f, 1});
        body.Stick({side * 24 - 4, 23}, 1.065f * radius, Shape::Sphere(0.045f, 8, 6), {white, 1});
        body.Stick({side * 40, 60}, 1.06f * radius, Shape::Cone(0.16f, 0.42f, 6), Toy::Shaded(coat));
    }
    body.Stick({0, 6}, 1.06f * radius, Shape::Cone(0.1f, 0.24f, 8), Toy::Shaded(Colours::gold));
    for (const Bearing& speckle : {Bearing{163, 24}, {197, 24}, {146, 10}, {180, 10}, {214, 10}, {163, -4}, {197, -4}})
        body.Spot(speckle, 5, light, {.width = 1.5f});
    for (const float side : {-16.0f, 0.0f, 16.0f})
        body.Stick({180 + side, -42}, 1.05f * radius, Shape::Sphere(0.26f, 12, 8), Toy::Shaded(Rgb(0x5A48B0)),
                   {0.5f, 1, 0.35f});

    BallSkin skin{.parts = {body.Part("body")}};
    AddPair(skin, "left wing", "right wing", {0.85f, 0.15f, 0}, [](Toy& wing, float side) {
        wing.Stick({side * 98, -10}, 0.98f * radius, Shape::Sphere(0.42f, 14, 10), Toy::Shaded(Rgb(0x5A48B0)),
                   {0.9f, 0.24f, 1.3f});
    });
    return skin;
}

BallSkin Characters::Turtle() {
    const vec3 shell = Rgb(0x2E8F7C), plate = Rgb(0x59C9A5), skinColour = Rgb(0xB8E8A8);
    const mat4 flat = At({0, 0.08f, 0.1f}, vec3(0), {1, 0.86f, 1});
    Toy body;
    body.Add(Shape::Sphere(radius, 32, 20), flat, Toy::Shaded(shell));
    const auto addPlate = [&](Bearing at, float degrees) {
        body.Add(Shape::SpherePart(1.012f * radius, {0, 360}, {0, degrees}, 6, 4), flat * at.Turn(),
                 Toy::Shaded(plate));
    };
    addPlate({0, 90}, 20);
    for (int i = 0; i < 6; ++i) addPlate({30 + 60 * float(i), 42}, 17);
    for (int i = 0; i < 8; ++i) addPlate({45 * float(i), 4}, 12);
    body.Add(Shape::Ring(0.88f, 0.1f, 8, 36), At({0, -0.22f, 0.1f}, {90, 0, 0}), Toy::Shaded(Rgb(0xF2DDBE)));

    BallSkin skin{.parts = {body.Part("body")}, .size = 0.92f};
    Toy head;
    head.Ball(0.42f, skinColour, At({0, 0.02f, -1.02f}));
    for (const float side : {-1.0f, 1.0f}) {
        head.Add(Shape::Sphere(0.075f, 10, 8), At({side * 0.2f, 0.12f, -1.37f}), Toy::Shaded(dark, 0.05f));
        head.Add(Shape::Sphere(0.024f, 6, 5), At({side * 0.2f - 0.02f, 0.16f, -1.44f}), {white, 1});
        head.Add(Shape::Sphere(0.055f, 8, 6), At({side * 0.27f, -0.06f, -1.32f}), {Rgb(0xFFB3A8), 0.4f});
    }
    skin.parts.push_back(head.Part("head", {0, -0.05f, -0.7f}));
    const auto addLeg = [&](Toy& leg, vec3 place, float size, float turn) {
        leg.Add(Shape::Sphere(size, 12, 8), At(place, {0, turn, 0}, {1.2f, 0.42f, 0.9f}), Toy::Shaded(skinColour));
    };
    AddPair(skin, "left front leg", "right front leg", {0.5f, -0.45f, -0.45f},
            [&](Toy& leg, float side) { addLeg(leg, {side * 0.66f, -0.52f, -0.55f}, 0.26f, side * -30); });
    AddPair(skin, "left back leg", "right back leg", {0.5f, -0.45f, 0.6f},
            [&](Toy& leg, float side) { addLeg(leg, {side * 0.62f, -0.52f, 0.72f}, 0.22f, side * 30); });
    return skin;
}

BallSkin Characters::Whale() {
    const vec3 blue = Rgb(0x3E7BE0), stretch(1, 0.9f, 1.08f);
    Toy body;
    body.Ball(radius, blue, At(vec3(0), vec3(0), stretch)).Spot({0, -42}, 50, Rgb(0xDCEBFF), {.stretch = stretch});
    for (const float side : {-1.0f, 1.0f}) {
        body.Add(Shape::Sphere(0.085f, 12, 8), At({side * 0.6f, 0.06f, -0.76f}), Toy::Shaded(dark, 0.05f));
        body.Add(Shape::Sphere(0.028f, 6, 5), At({side * 0.6f - 0.03f, 0.1f, -0.835f}), {white, 1});
        body.Spot({side * 50, -8}, 6, cheek, {.height = 1.02f, .stretch = {1, 0.92f, 1.06f}});
    }

    BallSkin skin{.parts = {body.Part("body")}};
    AddPair(skin, "left fin", "right fin", {0.8f, -0.2f, -0.05f}, [&](Toy& fin, float side) {
        fin.Add(Shape::Sphere(0.34f, 12, 8),
                At({side * 0.98f, -0.28f, -0.05f}, {0, side * 20, side * -24}, {1.2f, 0.22f, 0.6f}), Toy::Shaded(blue));
    });
    Toy tail;
    tail.Add(Shape::Cone(0.3f, 0.8f, 12), At({0, 0.22f, 1.08f}, {66, 0, 0}), Toy::Shaded(blue));
    for (const float side : {-1.0f, 1.0f})
        tail.Add(Shape::Sphere(0.34f, 12, 8),
                 At({side * 0.26f, 0.42f, 1.36f}, {-20, side * 38, 0}, {1.25f, 0.24f, 0.62f}), Toy::Shaded(blue));
    skin.parts.push_back(tail.Part("tail", {0, 0.1f, 0.85f}));
    Toy spout;
    for (const vec3& drop : {vec3(0, 1, 0.06f), vec3(-0.12f, 1.16f, 0.08f), vec3(0.13f, 1.18f, 0.08f),
                             vec3(-0.26f, 1.1f, 0.06f), vec3(0.27f, 1.12f, 0.06f)})
        spout.Add(Shape::Sphere(drop.z, 10, 8), At({drop.x, drop.y, -0.05f}), {Rgb(0xBFF2FF), 0.8f});
    skin.parts.push_back(spout.Part("spout", {0, 0.82f, -0.05f}));
    return skin;
}

BallSkin Characters::Cat() {
    const vec3 fur = Rgb(0x3B3470), light = Rgb(0x6E63B8), pink = Rgb(0xFF9FB0);
    Toy body, eyes, closed;
    body.Ball(radius, fur);
    for (const float side : {-1.0f, 1.0f}) {
        eyes.Spot({side * 23, 12}, 14.5f, Rgb(0xBFF6C8), {.height = 1.010f, .glow = 0.7f})
            .Spot({side * 22, 12}, 11.5f, dark, {.height = 1.018f, .width = 0.45f});
        eyes.Stick({side * 21 - 4, 18}, 1.02f * radius, Shape::Sphere(0.045f, 8, 6), {white, 1});
        closed.Stick({side * 23, 10}, 1.005f * radius, Shape::Ring(0.2f, 0.025f, 6, 12, 180), {Rgb(0xBFF6C8), 0.7f},
                     vec3(1), {90, 0, 0});
        for (const float up : {-9.0f, -17.0f})
            body.Stick({side * 44, up}, 1.05f * radius, Shape::Drum(0.01f, 0.01f, 0.52f, 4), {Rgb(0xB9A8FF), 0.6f},
                       vec3(1), {0, 0, 90});
    }
    body.Spot({0, -22}, 24, light)
        .Stick({0, -6}, 1.02f * radius, Shape::Sphere(0.065f, 10, 8), Toy::Shaded(pink), {1, 0.7f, 1});

    for (const float stripe : {-34.0f, 0.0f, 34.0f}) body.Spot({180 + stripe, 30}, 24, light, {.width = 0.22f});

    BallSkin skin{.parts = {body.Part("body"), eyes.Part("eyes"), closed.Part("closed eyes")}};
    skin.parts.back().hidden = true;
    AddPair(skin, "left ear", "right ear", {0.3f, 0.7f, -0.35f},
            [&](Toy& ear, float side) { AddEar(ear, {side * 34, 54}, fur, pink, 0.28f, 0.52f); });
    std::vector<vec3> curve;
    for (int i = 0; i <= 10; ++i) {
        const float share = float(i) / 10;
        curve.emplace_back(0.2f + 1.05f * share, -0.5f + 0.35f * share + 0.25f * std::sin(5 * share),
                           0.75f + 0.25f * std::sin(3 * share));
    }
    Toy tail;
    tail.Add(Shape::Tube(curve, 0.1f, 8, 24), mat4(1), Toy::Shaded(fur))
        .Add(Shape::Sphere(0.115f, 10, 8), At(curve.back()), Toy::Shaded(light));
    skin.parts.push_back(tail.Part("tail", curve.front()));
    return skin;
}
