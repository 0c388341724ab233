#pragma once
#include "engine/render/MeshData.h"

#include <string_view>
#include <vector>

/// The ornaments that a ball can wear. They stay upright while the ball rolls, and players mostly see them from behind.
/// They are built around the centre of a ball of normal size that faces -z.
namespace Ornaments {

/// Returns one mesh with all these ornaments. `names` are separated by spaces, and come from the column `prefabName` of
/// assets/tables/skins.txt. Unknown names are ignored.
MeshData Mesh(std::string_view names);

std::vector<std::string_view> Names();

} // namespace Ornaments
