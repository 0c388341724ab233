#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

/// What is painted on the road; all of it lies flat around its origin.
namespace RoadLines {

constexpr float halfWidth = 8.6f; ///< of the road

/// Both edges, from the origin on.
MeshData Edges(float length);
MeshData Beat();
/// Every eighth beat line.
MeshData Bar();

Look LookOf(float alpha = 1);

} // namespace RoadLines
