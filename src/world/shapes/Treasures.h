#pragma once
#include "engine/render/MeshData.h"

#include <string_view>

/// Diamonds and revive coins, alone or in small piles. They are centred on the origin and up to about 2 units wide.
namespace Treasures {

/// Returns the pile with this name in assets/tables/purchases.txt: "diamonds" or "coins", then "-small", "-medium" or
/// "-large".
MeshData Mesh(std::string_view name);

} // namespace Treasures
