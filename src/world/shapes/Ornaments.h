#pragma once
#include "engine/render/MeshData.h"

#include <string_view>
#include <vector>

/// Small things that a ball wears. They stay upright while it rolls below them, so each is clear from behind, too.
/// Built around the middle of a ball of the usual size, which looks towards -z.
namespace Ornaments {

/// By the column `prefabName` of assets/tables/skins.txt, with spaces between several; nothing for any other name.
MeshData Mesh(std::string_view names);

std::vector<std::string_view> Names();

} // namespace Ornaments
