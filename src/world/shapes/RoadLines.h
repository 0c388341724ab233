#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

/// The lines painted on the road, as flat meshes at the origin.
namespace RoadLines {

constexpr float halfWidth = 8.6f; ///< half the width of the road

/// Returns the lines along both edges of the road, starting at the origin.
MeshData Edges(float length);
MeshData Beat();
/// Returns the line across the road at every eighth beat.
MeshData Bar();

Look LookOf(float alpha = 1);

} // namespace RoadLines
