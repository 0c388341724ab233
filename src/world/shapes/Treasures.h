#pragma once
#include "engine/render/MeshData.h"

#include <string_view>

/// Small heaps of what can be earned, to be looked at in the shop: their middle lies in the middle, they are 2 wide.
namespace Treasures {

/// "diamonds" or "coins", then "-small", "-medium" or "-large": the names in assets/tables/purchases.txt.
MeshData Mesh(std::string_view name);

} // namespace Treasures
