/*
 * Adds the building blocks of a ball to one mesh: patches, bands and stripes on its skin, and
 * shapes that stick out. Most are placed by a Bearing, which turns an upright shape towards its
 * place. Slightly different distances from the centre decide which layer covers which, and Part
 * finally copies the mesh out.
 */
#include "world/shapes/BallBuilder.h"

namespace {
const vec3 pupil = Rgb(0x1B1838);
}

// The face looks along -z: 0 and 0 give (0, 0, -1), `around` 90 gives +x and `up` 90 gives +y.
vec3 Bearing::Direction() const {
    const float a = glm::radians(around), b = glm::radians(up);
    return {std::sin(a) * std::cos(b), std::sin(b), -std::cos(a) * std::cos(b)};
}

mat4 Bearing::Turn() const { return glm::mat4_cast(quat(vec3(0, 1, 0), Direction())); }

Tint BallBuilder::Shaded(vec3 colour, float contrast) {
    // At the default contrast the colour is multiplied by 1.03 at the top, 0.86 at the sides and
    // 0.68 at the bottom. Colour and contrast are captured by value, so the tint can outlive this
    // call.
    return [=](vec3, vec3 normal) { return vec4(colour * (1 - 0.9f * contrast + 1.1f * contrast * normal.y), 0.18f); };
}

BallBuilder& BallBuilder::AddSphere(float size, vec3 colour, const mat4& place) {
    Add(Shape::Sphere(size, 32, 22), place, Shaded(colour));
    return *this;
}

BallBuilder& BallBuilder::AddPatch(Bearing at, float degrees, vec3 colour, const Patch& patch) {
    const float height = patch.height * radius;
    // Larger patches need more steps to look round. A patch of 19 degrees gets 22 by 3, and one of
    // exactly 23 already gets 30 by 6.
    const ivec2 steps = degrees < 10 ? ivec2(14, 2) : degrees < 23 ? ivec2(22, 3) : ivec2(30, 6);
    MeshData skin = Shape::SpherePart(height, {0, 360}, {0, degrees}, steps.x, steps.y);
    // Narrowing x would pull the patch into the ball, so each vertex is pushed back out to
    // `height`.
    for (auto& vertex : skin.vertices) {
        vertex.normal = glm::normalize(vertex.place * vec3(patch.width, 1, 1));
        vertex.place = vertex.normal * height;
    }
    // The patch is made at the top and turned to its bearing first. The stretch comes last, along
    // the axes of the ball.
    Add(skin, At(vec3(0), vec3(0), patch.stretch) * at.Turn(),
        patch.glow > 0 ? Tint(colour, patch.glow) : Shaded(colour));
    return *this;
}

BallBuilder& BallBuilder::AddBand(Arc down, vec3 colour, float size) {
    // One step for each 9 degrees begun, but at least 2: a band of 62 degrees gets 7.
    Add(Shape::SpherePart(size, {0, 360}, down, 40, std::max(2, int(std::ceil((down.to - down.from) / 9)))), mat4(1),
        Shaded(colour));
    return *this;
}

BallBuilder& BallBuilder::AddStripe(Arc around, vec3 colour, Arc down) {
    Add(Shape::SpherePart(1.004f * radius, around, down, around.to - around.from > 30 ? 6 : 2, 16), mat4(1),
        Shaded(colour));
    return *this;
}

BallBuilder& BallBuilder::Attach(Bearing at, float distance, const MeshData& shape, const Tint& tint, vec3 size,
                                 vec3 turn) {
    // Read from right to left: size and own turn, then the bearing, then the way out.
    Add(shape, At(at.Direction() * distance) * at.Turn() * At(vec3(0), turn, size), tint);
    return *this;
}

BallBuilder& BallBuilder::AddEyes(Bearing at, float size) {
    const float offset = glm::degrees(0.34f * size / radius);
    for (const float side : {-1.0f, 1.0f}) {
        const float around = side * at.around;
        Attach({around, at.up}, 0.985f * radius, Shape::Sphere(size, 14, 10), Shaded(pupil, 0.05f), {1, 0.55f, 1});
        // The offset is not mirrored, so both sparks sit on the same side of their eyes, as if
        // from one light.
        Attach({around - offset, at.up + offset}, radius + 0.26f * size, Shape::Sphere(0.3f * size, 8, 6),
               {Colours::white, 1});
    }
    return *this;
}

BallPart BallBuilder::Part(std::string_view name, vec3 joint) const {
    BallPart part{.name = name, .mesh = mesh, .joint = joint};
    // The joint becomes the origin of the copy, so the part can turn around it.
    for (auto& vertex : part.mesh.vertices) vertex.place -= joint;
    return part;
}
