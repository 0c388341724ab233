#include "world/shapes/Balls.h"

#include "world/shapes/MeshBuilder.h"

namespace {

/// White above, cyan below; three blue bands show how it spins.
void AddPearl(MeshBuilder& builder) {
    const auto shade = [](vec3 place, vec3) {
        const float white = glm::smoothstep(0.02f, 0.74f, 0.5f + 0.5f * place.y / Balls::radius);
        return vec4(0.4f + 0.6f * white, 0.84f + 0.16f * white, 1, 0.72f);
    };
    const Tint band(Rgb(0x1FB6F2), 1);
    builder.Add(Shape::Sphere(Balls::radius, 32, 22), mat4(1), shade);
    builder.Add(Shape::Ring(Balls::radius * 0.99f, 0.065f, 8, 44), At(vec3(0), {90, 0, 0}), band);
    for (const float end : {-0.93f, 0.93f})
        builder.Add(Shape::Ring(Balls::radius * 0.4f, 0.045f, 8, 24), At({0, end * Balls::radius, 0}, {90, 0, 0}),
                    band);
}

} // namespace

MeshData Balls::Mesh(int) {
    MeshBuilder builder;
    AddPearl(builder);
    return builder.mesh;
}

Look Balls::LookOf(int) {
    return {.base = vec3(1), .glow = vec3(1), .rim = 0.25f, .shine = 0.5f, .fog = 0, .neutralLight = true};
}
