/*
 * Builds the lines of the road from flat rectangles laid face up at height 0.
 */
#include "world/shapes/RoadLines.h"

#include "world/shapes/MeshBuilder.h"

namespace {

void AddLine(MeshBuilder& builder, vec2 middle, vec2 size, float light = 1) {
    // The outline stands upright, so the turn of -90 degrees lays it down and its second size runs
    // along z.
    builder.Add(Shape::Flat(Outlines::Rectangle(size)), At({middle.x, 0, middle.y}, {-90, 0, 0}), {light, 1});
}

MeshData Across(float depth, float light) {
    MeshBuilder builder;
    // Leaves 0.1 free at each edge: 17 of 17.2 units.
    AddLine(builder, vec2(0), {2 * RoadLines::halfWidth - 0.2f, depth}, light);
    return builder.mesh;
}

} // namespace

MeshData RoadLines::Edges(float length) {
    // short pieces, since fog is computed per vertex
    constexpr float piece = 10;
    MeshBuilder builder;
    // Pieces are never cut, so a length of 25 gives lines of 30.
    for (const float side : {-halfWidth, halfWidth})
        for (float z = 0; z < length; z += piece) AddLine(builder, {side, z + piece / 2}, {0.16f, piece});
    return builder.mesh;
}

MeshData RoadLines::Beat() { return Across(0.09f, 0.45f); }

MeshData RoadLines::Bar() { return Across(0.22f, 1); }

Look RoadLines::LookOf(float alpha) {
    return {.base = Role::RoadEdge, .glow = Paint(Role::RoadEdge) * 0.86f, .rim = 0, .alpha = alpha};
}
