#pragma once
#include "engine/base/Living.h"
#include "engine/render/Picture.h"
#include "engine/store/Files.h"

/// The player's own image, which replaces the world behind the road. Players drop it on the window or choose it in the
/// settings. The game keeps a copy with the saves.
///
///     Input::OnFile().Add(*this, [this](const std::string& file) {
///         if (!OwnPicture::Import(*this, file)) PlaySong(file);
///     });
namespace OwnPicture {

/// Uses this image from now on, and shows a hint when it is ready or can't be read. Returns false if the file's name
/// isn't that of an image.
bool Import(const Living& asker, const Files::Path& file);

/// Returns the path of the game's copy of the image, or an empty path if there is none.
Files::Path File();

/// Switches between the image and the song's own world.
void Show(bool isShown);
bool Exists();

/// Reads an image, and halves its size as often as it can without going below `minSize`. Returns nullopt if the game
/// can't read it.
std::optional<Picture> Read(const Files::Path& file, ivec2 minSize);

/// Returns the newest images in the player's picture folder and below it. This can take a while, so run it as a `Job`.
std::vector<Files::Path> Find(size_t maxCount);

} // namespace OwnPicture
