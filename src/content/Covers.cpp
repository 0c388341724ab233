#include "content/Covers.h"

#include "content/ContentServer.h"
#include "engine/base/Global.h"
#include "engine/render/Named.h"
#include "engine/store/Files.h"

#include <fmt/format.h>

/// Reads the image of one of the player's own songs, or one from the content server.
static std::shared_ptr<const Texture> Load(const std::string& file) {
    const std::string bytes = Files::Read(file).value_or("");
    const auto picture = Picture::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
    return picture ? std::make_shared<Texture>(*picture) : Texture::Named("covers/own");
}

/// Returns the image in this file. Reads it again if the file has changed.
static std::shared_ptr<const Texture> ImageIn(const Files::Path& file) {
    static Global<Named<const Texture>> images;
    std::error_code isMissing;
    const auto savedAt = std::filesystem::last_write_time(file, isMissing).time_since_epoch().count();
    return images->Get(fmt::format("{} {}", file.string(), savedAt), [&](auto&&) { return Load(file.string()); });
}

std::shared_ptr<const Texture> Covers::Get(std::string_view name) {
    if (Files::Path(name).is_absolute()) return ImageIn(name);
    const std::string cover = fmt::format("covers/{}", name);
    const auto file = ContentServer::FindImage(cover + ".png");
    if (!file.empty() && file != Files::Assets(cover + ".png")) return ImageIn(file);
    return Texture::Named(file.empty() ? "covers/own" : cover);
}
