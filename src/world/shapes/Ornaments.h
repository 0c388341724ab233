#pragma once
#include "engine/render/MeshData.h"

#include <string_view>
#include <vector>

/// The ornaments that a ball can wear. They stay upright while the ball rolls below them, so they have to look good
/// from behind. They are built around the centre of a ball of normal size that looks towards -z.
namespace Ornaments {

/// Returns the mesh of one or more ornaments. Their names are in the column `prefabName` of assets/tables/skins.txt,
/// separated by spaces. Unknown names are ignored.
MeshData Mesh(std::string_view names);

std::vector<std::string_view> Names();

} // namespace Ornaments
