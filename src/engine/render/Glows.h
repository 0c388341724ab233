#pragma once
#include "engine/render/DrawList.h"

#include <array>

/// Light that is added to the picture, all of it in one call. A shape is given by its middle and two half axes.
///
///     Glows::Disc(list, lamp, {1.3f, 0, 0}, {0, 1.3f, 0}, colour * 0.7f);          // a halo
///     Glows::Ring(list, landing, {3.9f, 0, 0}, {0, 0, 3.9f}, gold * 0.5f);          // flat on the road
///
/// `fog` is the share of the fog that the light feels.
namespace Glows {

constexpr float foggy = 0.8f;

void Disc(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = foggy);
/// A disc with a hard edge: sun and moon.
void Plate(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = foggy);
/// A thin circle with a little light inside.
void Ring(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = foggy);
/// Soft to both sides of the line through its middle along `up`.
void Bar(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = foggy);
/// Bright at its foot, gone at its upper edge.
void Wall(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = foggy);
/// Narrow and bright at the lower end, wide and gone at the upper one.
void Beam(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = foggy);

/// The material of them all.
const Material& Light();

/// A strip along any path, soft to both sides. `edge` tells place and colour of a step's left (-1) and right (1)
/// corner.
template <class Edge> // (int step, float side) -> std::pair<vec3, vec3>
void Strip(DrawList& list, int steps, Edge&& edge, float fog = foggy) {
    const auto corner = [&](int step, float side) {
        const auto [place, colour] = edge(step, side);
        return Corner{place, {side, 0, 0, 1}, vec4(colour, fog)};
    };
    for (int i = 0; i < steps; ++i)
        list.AddQuads(Light(), nullptr, std::array{corner(i, -1), corner(i, 1), corner(i + 1, 1), corner(i + 1, -1)});
}

} // namespace Glows
