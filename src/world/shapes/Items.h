#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

/// Items that the ball can collect from a block, and marks on blocks.
enum class Item { Star, Crown, Cup, Diamond, HighPoint, RoundPoint, GuideArrow, SideArrow, SnowCap };
constexpr size_t itemCount = 9;

namespace Items {
MeshData Mesh(Item item);
Look LookOf(Item item);
} // namespace Items
