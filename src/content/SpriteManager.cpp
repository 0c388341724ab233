#include "content/SpriteManager.h"

#include "engine/store/Files.h"

#include <fmt/format.h>

std::shared_ptr<const Texture> SpriteManager::GetCover(std::string_view name) {
    const std::string cover = fmt::format("covers/{}", name);
    return Texture::Named(Files::Assets(cover + ".png").empty() ? "covers/own" : cover);
}
