#pragma once
#include "world/shapes/Look.h"
#include "world/shapes/Shape.h"

/// What can be on a block: items to collect, and marks.
enum class Item { Star, Crown, Cup, Diamond, HighPoint, RoundPoint, GuideArrow, SideArrow, SnowCap };

namespace Items {
MeshData Mesh(Item item);
Look LookOf(Item item);
} // namespace Items
