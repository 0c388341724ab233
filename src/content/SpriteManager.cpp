/*
 * Finds the cover for a song: a full path is read and decoded as the player's own picture, and any
 * other name is looked up in the game's assets. Both ways fall back to the same default cover.
 */
#include "content/SpriteManager.h"

#include "engine/base/Global.h"
#include "engine/render/Named.h"
#include "engine/store/Files.h"

#include <fmt/format.h>

/// The picture that came with one of the player's own songs.
static std::shared_ptr<const Texture> Load(const std::string& file) {
    const std::string bytes = Files::Read(file).value_or("");
    // The decoder gets a view into `bytes`, so that string must outlive this call.
    const auto picture = Picture::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    return picture ? std::make_shared<Texture>(*picture) : Texture::Named("covers/own");
}

std::shared_ptr<const Texture> SpriteManager::GetCover(std::string_view name) {
    static Global<Named<const Texture>> own;
    if (Files::Path(name).is_absolute()) return own->Get(name, Load);
    const std::string cover = fmt::format("covers/{}", name);
    // The file check needs the ending `.png`, but the texture is requested without it.
    return Texture::Named(Files::Assets(cover + ".png").empty() ? "covers/own" : cover);
}
