#pragma once
#include "engine/render/DrawList.h"

#include <array>

/// Draws glows, which brighten everything behind them. All of them share a draw call. `right` and `up` point from the
/// middle of a glow to its edges.
///
///     Glows::Disc(list, lamp, {1.3f, 0, 0}, {0, 1.3f, 0}, colour * 0.7f);          // a halo
///     Glows::Ring(list, landing, {3.9f, 0, 0}, {0, 0, 3.9f}, gold * 0.5f);          // flat on the road
///
/// `fog` is how much fog applies, from 0 to 1.
namespace Glows {

constexpr float usualFog = 0.8f;

void Disc(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = usualFog);
/// A disc with a sharp edge, for the sun and moon.
void Plate(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = usualFog);
/// A thin circle with a faint light inside.
void Ring(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = usualFog);
/// A line through the centre along `up`, fading out on both sides.
void Bar(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = usualFog);
/// A rectangle that is bright at the bottom and fades out towards the top.
void Wall(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = usualFog);
/// A beam that is narrow and bright at the bottom, wide and faint at the top.
void Beam(DrawList& list, vec3 middle, vec3 right, vec3 up, vec3 colour, float fog = usualFog);

/// Returns the material that all glows share.
const Material& Light();

/// Adds a strip along any path, fading out on both sides. For each step from 0 to `steps`, `edge` returns the position
/// and colour of its left (-1) and right (1) corner.
template <class Edge> // (int step, float side) -> std::pair<vec3, vec3>
void Strip(DrawList& list, int steps, Edge&& edge, float fog = usualFog) {
    const auto corner = [&](int step, float side) {
        const auto [place, colour] = edge(step, side);
        return Corner{place, {side, 0, 0, 1}, vec4(colour, fog)};
    };
    for (int i = 0; i < steps; ++i)
        list.AddQuads(Light(), nullptr, std::array{corner(i, -1), corner(i, 1), corner(i + 1, 1), corner(i + 1, -1)});
}

} // namespace Glows
