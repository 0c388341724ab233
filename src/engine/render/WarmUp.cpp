/*
 * Draws one frame of shapes without area, so that the shaders, which compile on first use, are
 * ready before they are needed. It goes through combinations of shader, blending and `hides`,
 * first for the world and then for the interface.
 */
#include "engine/render/DrawList.h"
#include "engine/render/Glows.h"
#include "engine/render/Outdoors.h"
#include "engine/render/Painter.h"
#include "engine/render/Screen.h"

static MeshData Nothing() {
    MeshData nothing;
    nothing.vertices.resize(3);
    nothing.triangles = {0, 1, 2};
    return nothing;
}

void Screen::WarmUp() {
    const Mesh mesh(Nothing());
    const std::array<Corner, 4> corners{};
    // The lists are given the addresses of materials, which must stay the same while this vector
    // grows.
    std::vector<std::unique_ptr<Material>> materials;
    auto make = [&](std::string_view shader, Material::Blend blend, std::optional<bool> hides = {}) -> Material& {
        materials.push_back(std::make_unique<Material>(shader));
        materials.back()->blend = blend;
        materials.back()->hides = hides;
        return *materials.back();
    };

    DrawList world, interface(DrawList::Interface);
    for (auto* shader : {"solid", "sky", "water", "strip"})
        for (bool hides : {true, false}) world.Add({.mesh = &mesh, .material = &make(shader, Material::Solid, hides)});
    // Solid and sky took the indices 0 to 3, so 4 is the first water material.
    materials[4]->Set("ripple", Outdoors::Ripple());
    for (bool hides : {true, false}) world.Add({.mesh = &mesh, .material = &make("solid", Material::Over, hides)});
    for (auto blend : {Material::Over, Material::Add}) world.AddQuads(make("picture", blend), nullptr, corners);
    Glows::Disc(world, {}, {}, {}, {});
    world.AddQuads(make("wave", Material::Over), nullptr, corners);

    interface.Add({.mesh = &mesh, .material = materials[0].get()});
    interface.Add({.mesh = &mesh, .material = &make("lines", Material::Solid)});
    Painter painter(interface, 1);
    painter.Shape(Texture::White(), corners, std::array<uint32_t, 3>{0, 1, 2});
    // A matrix of zeros takes every point to the same place.
    painter.place = mat4(0);
    painter.Box({0, 0}, {1, 1}, {});

    Frame frame;
    // Has to happen before the function returns, because the mesh and materials are local.
    world.Draw(frame);
    interface.Draw(frame);
}
