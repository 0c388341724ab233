/*
 * Builds the characters that a ball can look like, each as a BallShape made of named parts. A
 * function fills one BallBuilder per part with shapes, either on a bearing around the ball or at a
 * place in its space, and then closes it with Part, which takes the name and the joint. Bearings
 * are in degrees: 0 around is the face, at -z, 180 is the back, and positive values lie on the
 * right, at +x. All parts share the space of the whole ball, so a part's shapes are placed from
 * the ball's middle and not from its joint.
 */
#include "world/shapes/Characters.h"

#include "world/shapes/BallBuilder.h"

namespace {

constexpr float radius = Balls::radius;
const vec3 white = Colours::white, dark = Rgb(0x1B1838), cheek = Rgb(0xFFB3B8), orange = Rgb(0xFFA24D);

/// Adds a left and a right part. `build` gets -1 for the left side and 1 for the right.
template <class Build> // (BallBuilder&, side)
void AddPair(BallShape& ball, std::string_view left, std::string_view right, vec3 joint, Build build) {
    for (const float side : {-1.0f, 1.0f}) {
        // Each side gets a fresh builder, so that the two parts can move apart from each other.
        // Nothing is mirrored here: `build` has to use `side` in its own places and turns.
        BallBuilder part;
        build(part, side);
        // The joint is given for the right side. For the left only x changes its sign, so {0.85,
        // 0.15, 0} becomes {-0.85, 0.15, 0}.
        ball.parts.push_back(part.Part(side < 0 ? left : right, joint * vec3(side, 1, 1)));
    }
}

/// Adds an ear: a four-sided cone with a smaller one in front.
void AddEar(BallBuilder& part, Bearing at, vec3 outer, vec3 inner, float width, float height) {
    part.Attach(at, 1.11f * radius, Shape::Cone(width, height, 4), BallBuilder::Shaded(outer), vec3(1), {0, 45, 0});
    // The side comes from the sign of the bearing, so a left ear needs a negative one: -36, not
    // 324. The smaller cone moves 3 degrees to the middle and 3 down, for example from {36, 56} to
    // {33, 53} and from {-36, 56} to {-33, 53}, so that it shows in front of the outer one.
    const float side = at.around < 0 ? -1 : 1;
    part.Attach({at.around - 3 * side, at.up - 3}, 1.11f * radius, Shape::Cone(0.17f, 0.7f * height, 4),
                BallBuilder::Shaded(inner), vec3(1), {0, 45, 0});
}

} // namespace

BallShape Characters::Penguin() {
    const vec3 coat = Rgb(0x2B3576);
    BallBuilder body;
    // Patches that overlap need different heights, or they would flicker through each other. The
    // greater height wins: the belly at 1.007 lies below the white around the eyes at 1.010, and
    // the cheeks at 1.014 lie above both.
    body.AddSphere(radius, coat).AddPatch({0, -22}, 42, white, {.height = 1.007f, .width = 0.92f});
    for (const float side : {-1.0f, 1.0f})
        body.AddPatch({side * 20, 16}, 21, white, {.height = 1.010f})
            .AddPatch({side * 42, 0}, 6.5f, cheek, {.height = 1.014f});
    body.AddEyes({21, 17}, 0.105f)
        .Attach({0, 3}, 1.06f * radius, Shape::Cone(0.13f, 0.3f, 10), BallBuilder::Shaded(orange));
    body.AddPatch({180, -6}, 32, Rgb(0x3F4C9C), {.height = 1.007f, .width = 0.8f});
    body.Attach({180, -42}, 1.05f * radius, Shape::Cone(0.2f, 0.4f, 10), BallBuilder::Shaded(coat), {1, 1, 0.6f});
    // headphones
    body.Add(Shape::Ring(0.96f, 0.055f, 8, 30, 180), At({0, 0.05f, 0.06f}), BallBuilder::Shaded(Colours::roundPoint));
    // Here `side` is the distance itself and not just a sign. The turn by 90 degrees around z
    // points the axis of the cylinder to the side, so that its flat end faces the head.
    for (const float side : {-0.97f, 0.97f})
        body.Add(Shape::Cylinder(0.25f, 0.25f, 0.17f, 20), At({side, 0.1f, 0.06f}, {0, 0, 90}),
                 {Colours::roundPoint, 0.5f});

    BallShape ball{.parts = {body.Part("body")}};
    AddPair(ball, "left wing", "right wing", {0.85f, 0.15f, 0}, [&](BallBuilder& wing, float side) {
        wing.Attach({side * 96, -4}, radius, Shape::Sphere(0.36f, 14, 10), BallBuilder::Shaded(coat),
                    {0.55f, 0.26f, 1.25f});
    });
    // The foot is 0.22 * 0.36 = 0.08 high on each side of y -0.88, so its upper edge is at the
    // joint's height of -0.8.
    AddPair(ball, "left foot", "right foot", {0.3f, -0.8f, -0.2f}, [](BallBuilder& foot, float side) {
        foot.Add(Shape::Sphere(0.22f, 12, 8), At({side * 0.3f, -0.88f, -0.34f}, vec3(0), {1, 0.36f, 1.35f}),
                 BallBuilder::Shaded(orange));
    });
    return ball;
}

BallShape Characters::Fox() {
    const vec3 fur = Rgb(0xF08A52);
    BallBuilder body;
    body.AddSphere(radius, fur);
    for (const float side : {-1.0f, 1.0f}) body.AddPatch({side * 34, -16}, 30, white, {.height = 1.006f});
    body.AddPatch({0, -42}, 42, white, {.height = 1.007f})
        .AddPatch({0, 34}, 16, fur, {.height = 1.009f})
        .AddEyes({23, 10}, 0.1f);
    body.Attach({0, -6}, radius, Shape::Sphere(0.1f, 12, 8), BallBuilder::Shaded(dark), {1, 0.8f, 1});

    BallShape ball{.parts = {body.Part("body")}};
    AddPair(ball, "left ear", "right ear", {0.3f, 0.7f, -0.35f},
            [&](BallBuilder& ear, float side) { AddEar(ear, {side * 36, 56}, fur, Rgb(0x3A2148), 0.27f, 0.56f); });
    BallBuilder tail;
    tail.Attach({150, -8}, 1.25f * radius, Shape::Sphere(0.36f, 16, 12), BallBuilder::Shaded(fur), {1, 1.55f, 1});
    // The white tip is a cap that covers the first 55 degrees from the end of the tail. It is a
    // little larger than the fur, 0.368 against 0.36, so that it lies on top. Bearing, distance
    // and stretch have to match those of the fur, or the cap comes off.
    tail.Attach({150, -8}, 1.25f * radius, Shape::SpherePart(0.368f, {0, 360}, {0, 55}, 16, 6),
                BallBuilder::Shaded(white), {1, 1.55f, 1});
    // The joint is on the ball's surface, right below the tail, and needs the same bearing.
    ball.parts.push_back(tail.Part("tail", Bearing{150, -8}.Direction() * radius));
    return ball;
}

BallShape Characters::Owl() {
    const vec3 coat = Rgb(0x7C6AD0), light = Rgb(0xC9BDF6);
    BallBuilder body;
    body.AddSphere(radius, coat).AddPatch({0, -34}, 38, light);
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
        body.AddPatch(speckle, 4.6f, coat, {.height = 1.012f});
    for (const float side : {-1.0f, 1.0f}) {
        // The light ring, the white and the pupil lie on top of each other in this order, so their
        // heights have to grow outwards.
        body.AddPatch({side * 25, 18}, 25, light, {.height = 1.010f})
            .AddPatch({side * 25, 18}, 18, white, {.height = 1.016f});
        body.Attach({side * 24, 18}, radius, Shape::Sphere(0.145f, 16, 10), BallBuilder::Shaded(dark, 0.05f),
                    {1, 0.5f, 1});
        // The gleam moves by -4 degrees in both eyes, to 20 on the right and to -28 on the left.
        // It isn't mirrored, so that the light seems to come from one side.
        body.Attach({side * 24 - 4, 23}, 1.065f * radius, Shape::Sphere(0.045f, 8, 6), {white, 1});
        body.Attach({side * 40, 60}, 1.06f * radius, Shape::Cone(0.16f, 0.42f, 6), BallBuilder::Shaded(coat));
    }
    body.Attach({0, 6}, 1.06f * radius, Shape::Cone(0.1f, 0.24f, 8), BallBuilder::Shaded(Colours::gold));
    // The bearings lie evenly on both sides of 180, the middle of the back: 163 and 197 are a
    // pair, and so are 146 and 214.
    for (const Bearing& speckle : {Bearing{163, 24}, {197, 24}, {146, 10}, {180, 10}, {214, 10}, {163, -4}, {197, -4}})
        body.AddPatch(speckle, 5, light, {.width = 1.5f});
    for (const float side : {-16.0f, 0.0f, 16.0f})
        body.Attach({180 + side, -42}, 1.05f * radius, Shape::Sphere(0.26f, 12, 8), BallBuilder::Shaded(Rgb(0x5A48B0)),
                    {0.5f, 1, 0.35f});

    BallShape ball{.parts = {body.Part("body")}};
    AddPair(ball, "left wing", "right wing", {0.85f, 0.15f, 0}, [](BallBuilder& wing, float side) {
        wing.Attach({side * 98, -10}, 0.98f * radius, Shape::Sphere(0.42f, 14, 10), BallBuilder::Shaded(Rgb(0x5A48B0)),
                    {0.9f, 0.24f, 1.3f});
    });
    return ball;
}

BallShape Characters::Turtle() {
    const vec3 shell = Rgb(0x2E8F7C), plate = Rgb(0x59C9A5), skinColour = Rgb(0xB8E8A8);
    // Shell and plates share this matrix, so a change to the shape of the shell takes its plates
    // along.
    const mat4 flat = At({0, 0.08f, 0.1f}, vec3(0), {1, 0.86f, 1});
    BallBuilder body;
    body.Add(Shape::Sphere(radius, 32, 20), flat, BallBuilder::Shaded(shell));
    const auto addPlate = [&](Bearing at, float degrees) {
        // Six segments around make the cap a hexagon. It is turned to its bearing first and
        // flattened with the shell afterwards; in the other order it wouldn't follow the shell's
        // curve. The extra 1.2 percent lifts it off the shell.
        body.Add(Shape::SpherePart(1.012f * radius, {0, 360}, {0, degrees}, 6, 4), flat * at.Turn(),
                 BallBuilder::Shaded(plate));
    };
    // The sizes leave gaps in which the darker shell shows. The top plate reaches down to 90 - 20
    // = 70 degrees, the six below go from 59 to 25, and the eight at the edge from 16 to -8.
    addPlate({0, 90}, 20);
    for (int i = 0; i < 6; ++i) addPlate({30 + 60 * float(i), 42}, 17);
    for (int i = 0; i < 8; ++i) addPlate({45 * float(i), 4}, 12);
    body.Add(Shape::Ring(0.88f, 0.1f, 8, 36), At({0, -0.22f, 0.1f}, {90, 0, 0}), BallBuilder::Shaded(Rgb(0xF2DDBE)));

    BallShape ball{.parts = {body.Part("body")}, .size = 0.92f};
    BallBuilder head;
    // The head reaches from z -0.6 to z -1.44. The joint at -0.7 is thus inside its back, near the
    // shell, so that no gap opens there when the head turns.
    head.AddSphere(0.42f, skinColour, At({0, 0.02f, -1.02f}));
    for (const float side : {-1.0f, 1.0f}) {
        head.Add(Shape::Sphere(0.075f, 10, 8), At({side * 0.2f, 0.12f, -1.37f}), BallBuilder::Shaded(dark, 0.05f));
        head.Add(Shape::Sphere(0.024f, 6, 5), At({side * 0.2f - 0.02f, 0.16f, -1.44f}), {white, 1});
        head.Add(Shape::Sphere(0.055f, 8, 6), At({side * 0.27f, -0.06f, -1.32f}), {Rgb(0xFFB3A8), 0.4f});
    }
    ball.parts.push_back(head.Part("head", {0, -0.05f, -0.7f}));
    const auto addLeg = [&](BallBuilder& leg, vec3 place, float size, float turn) {
        leg.Add(Shape::Sphere(size, 12, 8), At(place, {0, turn, 0}, {1.2f, 0.42f, 0.9f}),
                BallBuilder::Shaded(skinColour));
    };
    // The turns have opposite signs at the front and the back, so the legs spread away from each
    // other.
    AddPair(ball, "left front leg", "right front leg", {0.5f, -0.45f, -0.45f},
            [&](BallBuilder& leg, float side) { addLeg(leg, {side * 0.66f, -0.52f, -0.55f}, 0.26f, side * -30); });
    AddPair(ball, "left back leg", "right back leg", {0.5f, -0.45f, 0.6f},
            [&](BallBuilder& leg, float side) { addLeg(leg, {side * 0.62f, -0.52f, 0.72f}, 0.22f, side * 30); });
    return ball;
}

BallShape Characters::Whale() {
    const vec3 blue = Rgb(0x3E7BE0), stretch(1, 0.9f, 1.08f);
    BallBuilder body;
    // The patch gets the same stretch as the body. Without it, the patch would follow a round ball
    // and sink into the body or float above it.
    body.AddSphere(radius, blue, At(vec3(0), vec3(0), stretch))
        .AddPatch({0, -42}, 50, Rgb(0xDCEBFF), {.stretch = stretch});
    for (const float side : {-1.0f, 1.0f}) {
        body.Add(Shape::Sphere(0.085f, 12, 8), At({side * 0.6f, 0.06f, -0.76f}), BallBuilder::Shaded(dark, 0.05f));
        body.Add(Shape::Sphere(0.028f, 6, 5), At({side * 0.6f - 0.03f, 0.1f, -0.835f}), {white, 1});
        body.AddPatch({side * 50, -8}, 6, cheek, {.height = 1.02f, .stretch = {1, 0.92f, 1.06f}});
    }

    BallShape ball{.parts = {body.Part("body")}};
    AddPair(ball, "left fin", "right fin", {0.8f, -0.2f, -0.05f}, [&](BallBuilder& fin, float side) {
        // A mirror image in x needs the turns around y and z with the opposite sign, so both carry
        // `side`. A turn around x stays the same, as in the tail below.
        fin.Add(Shape::Sphere(0.34f, 12, 8),
                At({side * 0.98f, -0.28f, -0.05f}, {0, side * 20, side * -24}, {1.2f, 0.22f, 0.6f}),
                BallBuilder::Shaded(blue));
    });
    BallBuilder tail;
    tail.Add(Shape::Cone(0.3f, 0.8f, 12), At({0, 0.22f, 1.08f}, {66, 0, 0}), BallBuilder::Shaded(blue));
    for (const float side : {-1.0f, 1.0f})
        tail.Add(Shape::Sphere(0.34f, 12, 8),
                 At({side * 0.26f, 0.42f, 1.36f}, {-20, side * 38, 0}, {1.25f, 0.24f, 0.62f}),
                 BallBuilder::Shaded(blue));
    ball.parts.push_back(tail.Part("tail", {0, 0.1f, 0.85f}));
    BallBuilder spout;
    // In each drop, x and y are the place and z is the radius. All drops have the same depth,
    // -0.05.
    for (const vec3& drop : {vec3(0, 1, 0.06f), vec3(-0.12f, 1.16f, 0.08f), vec3(0.13f, 1.18f, 0.08f),
                             vec3(-0.26f, 1.1f, 0.06f), vec3(0.27f, 1.12f, 0.06f)})
        spout.Add(Shape::Sphere(drop.z, 10, 8), At({drop.x, drop.y, -0.05f}), {Rgb(0xBFF2FF), 0.8f});
    ball.parts.push_back(spout.Part("spout", {0, 0.82f, -0.05f}));
    return ball;
}

BallShape Characters::Cat() {
    const vec3 fur = Rgb(0x3B3470), light = Rgb(0x6E63B8), pink = Rgb(0xFF9FB0);
    // Open and closed eyes fill the same place on the face. They are parts of their own, so that
    // one pair can be shown without the other.
    BallBuilder body, eyes, closed;
    body.AddSphere(radius, fur);
    for (const float side : {-1.0f, 1.0f}) {
        // The narrow pupil needs the greater height to lie on the glowing eye. Its bearing is 1
        // degree nearer to the middle.
        eyes.AddPatch({side * 23, 12}, 14.5f, Rgb(0xBFF6C8), {.height = 1.010f, .glow = 0.7f})
            .AddPatch({side * 22, 12}, 11.5f, dark, {.height = 1.018f, .width = 0.45f});
        eyes.Attach({side * 21 - 4, 18}, 1.02f * radius, Shape::Sphere(0.045f, 8, 6), {white, 1});
        // Half a ring, turned to lie flat on the face, makes the arc of a closed eye.
        closed.Attach({side * 23, 10}, 1.005f * radius, Shape::Ring(0.2f, 0.025f, 6, 12, 180), {Rgb(0xBFF6C8), 0.7f},
                      vec3(1), {90, 0, 0});
        for (const float up : {-9.0f, -17.0f})
            body.Attach({side * 44, up}, 1.05f * radius, Shape::Cylinder(0.01f, 0.01f, 0.52f, 4), {Rgb(0xB9A8FF), 0.6f},
                        vec3(1), {0, 0, 90});
    }
    body.AddPatch({0, -22}, 24, light)
        .Attach({0, -6}, 1.02f * radius, Shape::Sphere(0.065f, 10, 8), BallBuilder::Shaded(pink), {1, 0.7f, 1});

    for (const float stripe : {-34.0f, 0.0f, 34.0f}) body.AddPatch({180 + stripe, 30}, 24, light, {.width = 0.22f});

    BallShape ball{.parts = {body.Part("body"), eyes.Part("eyes"), closed.Part("closed eyes")}};
    AddPair(ball, "left ear", "right ear", {0.3f, 0.7f, -0.35f},
            [&](BallBuilder& ear, float side) { AddEar(ear, {side * 34, 54}, fur, pink, 0.28f, 0.52f); });
    std::vector<vec3> curve;
    // Eleven points run from t 0 to t 1. The tail starts behind the body at (0.2, -0.5, 0.75),
    // swings back to about z 1 halfway, and ends on the right at x 1.25 and y -0.39.
    for (int i = 0; i <= 10; ++i) {
        const float t = float(i) / 10;
        curve.emplace_back(0.2f + 1.05f * t, -0.5f + 0.35f * t + 0.25f * std::sin(5 * t),
                           0.75f + 0.25f * std::sin(3 * t));
    }
    BallBuilder tail;
    // The ball at the end is slightly thicker than the tube, 0.115 against 0.1, so it covers the
    // tube's end.
    tail.Add(Shape::Tube(curve, 0.1f, 8, 24), mat4(1), BallBuilder::Shaded(fur))
        .Add(Shape::Sphere(0.115f, 10, 8), At(curve.back()), BallBuilder::Shaded(light));
    ball.parts.push_back(tail.Part("tail", curve.front()));
    return ball;
}

/// Builds a hedgehog with quills everywhere except on its face and belly.
BallShape Characters::Hedgehog() {
    const vec3 coat = Rgb(0x6A5470), face = Rgb(0xFBE3CB), tip = Rgb(0xFFE9D2);
    BallBuilder body;
    // The body is smaller than other characters' to make room for the quills. Heights still count
    // from the middle of the ball, so 0.965 is above this surface, not below it. The face lies
    // over the belly, which has 0.955.
    body.AddSphere(0.93f * radius, coat)
        .AddPatch({0, -6}, 50, face, {.height = 0.965f})
        .AddPatch({0, -52}, 44, face, {.height = 0.955f});
    const auto quill = [=](vec3 place, vec3) {
        // The place is measured along the quill itself: dark up to -0.12, fully light from 0.16,
        // with the glow rising from 0.2 to 0.5.
        const float t = glm::smoothstep(-0.12f, 0.16f, place.y);
        return vec4(glm::mix(coat * 0.85f, tip, t), 0.2f + 0.3f * t);
    };
    constexpr int quills = 190;
    for (int i = 0; i < quills; ++i) { // spread evenly, like the seeds of a sunflower
        // Equal steps in height cut a sphere into bands of equal area, so the quills don't crowd
        // at the poles. The added 0.5 keeps the first and the last off the poles: quill 0 has the
        // height 0.995, which is about 84 degrees up.
        const float height = 1 - 2 * (float(i) + 0.5f) / quills, up = glm::degrees(std::asin(height));
        const Bearing at{std::fmod(float(i) * 137.508f, 360.0f), up};
        const vec3 direction = at.Direction();
        // A dot product above 0.52 means less than about 59 degrees from a point just below the
        // middle of the face. The second test leaves out what is more than about 38 degrees down.
        // Both leave gaps in the even pattern without moving the other quills.
        if (glm::dot(direction, Bearing{0, -14}.Direction()) > 0.52f || direction.y < -0.62f) continue;
        body.Attach(at, 1.04f * radius, Shape::Cone(0.1f, 0.36f, 5), quill, vec3(1), {-14, 0, 0});
    }
    body.AddEyes({22, 6}, 0.1f);
    // The black nose sits on the tip of the snout, so both need the same bearing, and the nose the
    // greater distance.
    body.Attach({0, -8}, 0.98f * radius, Shape::Cone(0.24f, 0.36f, 14), BallBuilder::Shaded(face))
        .Attach({0, -8}, 1.2f * radius, Shape::Sphere(0.085f, 10, 8), BallBuilder::Shaded(dark, 0.05f));
    for (const float side : {-1.0f, 1.0f}) body.AddPatch({side * 36, -14}, 7, cheek, {.height = 0.985f});

    BallShape ball{.parts = {body.Part("body")}};
    AddPair(ball, "left ear", "right ear", {0.42f, 0.62f, -0.42f}, [&](BallBuilder& ear, float side) {
        ear.Attach({side * 44, 38}, 1.04f * radius, Shape::Sphere(0.19f, 12, 8), BallBuilder::Shaded(coat),
                   {1, 1, 0.5f});
        ear.Attach({side * 43, 37}, 1.1f * radius, Shape::Sphere(0.12f, 10, 6), BallBuilder::Shaded(cheek),
                   {1, 0.8f, 0.5f});
    });
    AddPair(ball, "left foot", "right foot", {0.34f, -0.78f, -0.3f}, [&](BallBuilder& foot, float side) {
        foot.Add(Shape::Sphere(0.17f, 12, 8), At({side * 0.34f, -0.84f, -0.36f}, vec3(0), {1, 0.5f, 1.35f}),
                 BallBuilder::Shaded(face * 0.92f));
    });
    return ball;
}

/// Builds an octopus with glowing rings on its skin.
BallShape Characters::Octopus() {
    const vec3 coat = Rgb(0xFFA3B4), low = Rgb(0x8A4CD2), ring = Rgb(0x57E6FF);
    // The body and the arms share this shade. It goes by height, from `low` at y -0.9 and below to
    // `coat` at 0.5 and above, so the arms, which start at y -0.6, are mostly in the darker
    // colour.
    const auto shade = [=](vec3 place, vec3 normal) {
        const float up = glm::smoothstep(-0.9f, 0.5f, place.y);
        return vec4(glm::mix(low, coat, up) * (0.88f + 0.16f * normal.y), 0.22f);
    };
    BallBuilder body;
    body.Add(Shape::Sphere(radius, 32, 22), At({0, 0.06f, 0.05f}, vec3(0), {0.98f, 1.02f, 1}), shade);
    for (const float side : {-1.0f, 1.0f}) {
        body.AddPatch({side * 27, 4}, 17, white, {.height = 1.012f})
            .AddPatch({side * 25, 3}, 11, dark, {.height = 1.022f});
        body.Attach({side * 25 - 4, 9}, 1.035f * radius, Shape::Sphere(0.05f, 8, 6), {white, 1});
        body.AddPatch({side * 50, -14}, 7, Rgb(0xFF9DA8), {.height = 1.014f});
    }
    body.Attach({0, -14}, 1.02f * radius, Shape::Ring(0.075f, 0.024f, 6, 12), BallBuilder::Shaded(low * 0.6f), vec3(1),
                {90, 0, 0});
    // In each spot, x and y are the bearing and z is the radius of the ring. The one spot at the
    // front is 62 degrees up, clear of the eyes.
    for (const vec3& spot : {vec3(180, 18, 0.24f), vec3(140, 40, 0.17f), vec3(222, 38, 0.19f), vec3(150, -6, 0.14f),
                             vec3(212, -4, 0.15f), vec3(104, 22, 0.16f), vec3(256, 24, 0.15f), vec3(180, 66, 0.18f),
                             vec3(60, 54, 0.13f), vec3(300, 52, 0.12f), vec3(0, 62, 0.15f)})
        body.Attach({spot.x, spot.y}, 1.02f * radius, Shape::Ring(spot.z, 0.034f, 5, 14), {ring, 1}, vec3(1),
                    {90, 0, 0});

    BallShape ball{.parts = {body.Part("body")}, .size = 0.95f};
    const auto addArm = [&](BallBuilder& arm, float around, float length) {
        std::vector<vec3> path;
        std::vector<float> radii;
        for (int i = 0; i <= 8; ++i) {
            const float t = float(i) / 8; // arms reach out, down to the ground, and curl up at the end
            // The curl stays 0 for the first half and then grows to 3.1, about half a circle of
            // radius 0.2. With a length of 0.78, the arm is at out 1.0 and up -0.84 halfway, and
            // its tip ends straight above that, at up -0.44.
            const float curl = 6.2f * std::max(0.0f, t - 0.5f);
            const float out = 0.42f + length * std::min(t, 0.5f) * 1.5f + 0.2f * std::sin(curl);
            const float up = -0.6f - 0.24f * std::sin(3.1f * std::min(t, 0.5f)) + 0.2f * (1 - std::cos(curl));
            const vec3 direction = Bearing{around, 0}.Direction();
            path.push_back(vec3(direction.x * out, up, direction.z * out));
            // Each point of the path needs its own radius. They go from 0.2 at the body to 0.1 at
            // the tip.
            radii.push_back(0.2f * (1 - 0.5f * t));
        }
        arm.Add(Shape::TaperedTube(path, radii, 7, 14), mat4(1), shade);
        arm.Add(Shape::Sphere(radii.back(), 6, 4), At(path.back()), shade);
    };
    // Each part holds two arms, which makes eight in four parts. Their bearings are 44 degrees
    // apart on each side, and 48 across the front and the back.
    AddPair(ball, "left front leg", "right front leg", {0.4f, -0.6f, -0.3f}, [&](BallBuilder& arms, float side) {
        addArm(arms, side * 24, 0.78f);
        addArm(arms, side * 68, 0.86f);
    });
    AddPair(ball, "left back leg", "right back leg", {0.4f, -0.6f, 0.3f}, [&](BallBuilder& arms, float side) {
        addArm(arms, side * 112, 0.86f);
        addArm(arms, side * 156, 0.8f);
    });
    return ball;
}

/// Builds a stag with the northern lights in its antlers and the winter sky on its back.
BallShape Characters::Stag() {
    const vec3 coat = Rgb(0x4A5FC4), light = Rgb(0xE6ECFF), gleam = Rgb(0x8DF5E0), violet = Rgb(0xB9A8FF);
    BallBuilder body;
    body.AddSphere(radius, coat).AddPatch({0, -58}, 36, light);
    for (const float side : {-1.0f, 1.0f}) body.AddPatch({side * 25, 13}, 15, Rgb(0x7F94EC), {.height = 1.010f});
    body.AddEyes({27, 12}, 0.115f);
    body.AddPatch({0, 40}, 13, Rgb(0x7F94EC), {.height = 1.010f, .width = 0.6f});
    // Muzzle, nose and gleam sit at growing distances, 0.98, 1.2 and 1.28, so each one shows in
    // front of the one before.
    body.Attach({0, -13}, 0.98f * radius, Shape::Sphere(0.27f, 14, 10), BallBuilder::Shaded(light),
                {0.95f, 1.05f, 0.95f})
        .Attach({0, -4}, 1.2f * radius, Shape::Sphere(0.11f, 12, 8), BallBuilder::Shaded(dark, 0.05f),
                {1.2f, 0.8f, 0.8f})
        .Attach({-3, 0}, 1.28f * radius, Shape::Sphere(0.03f, 6, 5), {white, 1});
    for (const float side : {-1.0f, 1.0f}) body.AddPatch({side * 42, -6}, 6.5f, cheek, {.height = 1.014f});
    // In each star, x and y are the bearing and z is its size in degrees. The bearings run from 98
    // to 262, which keeps the stars on the back and sides.
    for (const vec3& star :
         {vec3(180, 40, 5), vec3(158, 24, 4), vec3(204, 28, 4.4f), vec3(176, 8, 3.4f), vec3(140, 46, 3.6f),
          vec3(222, 50, 4), vec3(134, 8, 3.6f), vec3(228, 8, 3.4f), vec3(150, -10, 3.6f), vec3(208, -12, 3.6f),
          vec3(110, 30, 3.4f), vec3(250, 32, 3.4f), vec3(98, 2, 3), vec3(262, 0, 3)})
        body.AddPatch({star.x, star.y}, star.z, glm::mix(gleam, white, 0.4f), {.height = 1.012f, .glow = 1});

    BallShape ball{.parts = {body.Part("body")}, .size = 0.95f};
    BallBuilder tail;
    tail.Attach({180, -20}, 1.06f * radius, Shape::Sphere(0.2f, 12, 10), BallBuilder::Shaded(white), {1, 1.1f, 1.35f});
    ball.parts.push_back(tail.Part("tail", Bearing{180, -20}.Direction() * radius));
    AddPair(ball, "left ear", "right ear", {0.56f, 0.6f, -0.2f}, [&](BallBuilder& ear, float side) {
        ear.Add(Shape::Sphere(0.34f, 12, 7), At({side * 0.86f, 0.64f, -0.16f}, {0, 0, side * 14}, {1.15f, 0.46f, 0.3f}),
                BallBuilder::Shaded(coat));
        // The inner ear has the same turn as the outer one but lies 0.07 further to the front, so
        // that it shows only there.
        ear.Add(Shape::Sphere(0.24f, 10, 6), At({side * 0.88f, 0.64f, -0.23f}, {0, 0, side * 14}, {1.15f, 0.42f, 0.2f}),
                BallBuilder::Shaded(cheek));
    });
    AddPair(ball, "left antler", "right antler", {0.3f, 0.8f, -0.1f}, [&](BallBuilder& antler, float side) {
        const auto branch = [&](std::vector<vec3> path, float thick) {
            // The paths are written for the right antler. The path is a copy, so its points can be
            // mirrored in place.
            for (vec3& point : path) point.x *= side;
            // Four radii go with the four points of a path; a path with another number of points
            // needs another list.
            const float thin[] = {thick, 0.9f * thick, 0.72f * thick, 0.3f * thick};
            antler.Add(Shape::TaperedTube(path, thin, 6, 9), mat4(1), [=](vec3 place, vec3) {
                // The colour goes by the height above the ball's middle and not by the length of a
                // branch, so it passes from one branch to the next without a seam. The main one
                // ends at y 1.6 and gets the full `gleam`.
                return vec4(glm::mix(violet, gleam, glm::smoothstep(0.75f, 1.55f, place.y)), 0.95f);
            });
        };
        branch({{0.28f, 0.78f, -0.14f}, {0.46f, 1.06f, -0.06f}, {0.72f, 1.24f, 0}, {0.76f, 1.6f, 0.02f}}, 0.085f);
        // Both side branches begin on the main one: x 0.4 and y 0.97 lie between its first two
        // points, and x 0.62 and y 1.17 between the second and the third. If the main one moves,
        // they have to move with it.
        branch({{0.4f, 0.97f, -0.09f}, {0.34f, 1.14f, -0.16f}, {0.32f, 1.26f, -0.18f}, {0.37f, 1.42f, -0.18f}}, 0.06f);
        branch({{0.62f, 1.17f, -0.02f}, {0.8f, 1.21f, 0}, {0.95f, 1.26f, 0}, {1.03f, 1.43f, 0}}, 0.06f);
    });
    return ball;
}
