#pragma once
#include "engine/base/Living.h"
#include "engine/render/Picture.h"
#include "engine/store/Files.h"

/// The player's own picture, which stands behind the road in place of the world. He drops it on the window, or chooses
/// it once; a copy of it stays with his saves.
///
///     Input::OnFile().Add(*this, [this](const std::string& file) {
///         if (!OwnPicture::Take(*this, file)) PlaySong(file);
///     });
namespace OwnPicture {

/// False when the file is no picture by its name. One that can't be read is told to the player.
bool Take(const Living& asker, const Files::Path& file);

/// The copy, in whatever folder the saves lie now; empty without one.
Files::Path File();

/// Whether one stands behind the road.
bool IsShown();
void Show(bool on);
bool Exists();

/// No larger than it is needed: at least so many pixels wide and high. Nothing for what can't be read.
std::optional<Picture> Read(const Files::Path& file, ivec2 least);

/// The newest ones of the player's own folder.
std::vector<Files::Path> Find(size_t most);

} // namespace OwnPicture
