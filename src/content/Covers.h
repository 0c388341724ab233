#pragma once
#include "engine/render/Texture.h"

/// Finds covers by their names in tables.
namespace Covers {

/// Returns the cover with this name. `name` can also be the full path of an image. If there is no such cover, returns a
/// drawing of a vinyl record.
std::shared_ptr<const Texture> Get(std::string_view name);

} // namespace Covers
