#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

/// The ball skins, numbered like the weapons that carry them. All parts stand around the middle of the ball.
namespace Balls {

constexpr float radius = 0.9f;

MeshData Mesh(int weapon);
Look LookOf(int weapon);

} // namespace Balls
