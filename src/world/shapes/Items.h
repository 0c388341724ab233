#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

/// What stands on blocks to be collected or read, around its own middle.
enum class Item { Star, Crown, Cup, Diamond, HighPoint, RoundPoint, GuideArrow, SideArrow, SnowCap };

namespace Items {
MeshData Mesh(Item item);
Look LookOf(Item item);
} // namespace Items
