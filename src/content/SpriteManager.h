#pragma once
#include "engine/render/Texture.h"

/// Finds images by their names in tables.
namespace SpriteManager {

/// Returns the cover of a song. `name` can also be the full path of an image. Songs without a cover show a record.
std::shared_ptr<const Texture> GetCover(std::string_view name);

} // namespace SpriteManager
