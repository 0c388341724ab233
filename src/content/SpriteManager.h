#pragma once
#include "engine/render/Texture.h"

/// Pictures by the names that tables give them.
namespace SpriteManager {

/// A song without a picture has the record that the player's own songs show; those may have brought a file of theirs.
std::shared_ptr<const Texture> GetCover(std::string_view name);

} // namespace SpriteManager
