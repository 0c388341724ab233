#pragma once
#include "engine/sound/Clip.h"

#include <filesystem>
#include <memory>
#include <string>

/// A song on its way into memory. Who no longer wants it lets go of it.
struct SongLoad {
    float progress = 0; ///< 0 to 1
    bool done = false;  ///< from now on there is a clip or a reason why not
    std::shared_ptr<const Clip> clip;
    std::string error;
};

/// Songs are decoded beside the game and stay in memory as long as there is room: 150 MB for all that nobody holds
/// and somebody may want again. The one unused longest goes first.
///
///     std::shared_ptr<const SongLoad> song = Songs::Load("slow-ferry.flac");
///     bar.fill = song->progress;                        // every frame
///     if (song->done && song->clip) music.clip = song->clip;
namespace Songs {

/// At once done if it is still there.
std::shared_ptr<const SongLoad> Load(const std::filesystem::path& file);

/// Answers what has been decoded meanwhile; `Sound::Step` calls it.
void Answer();

/// Waits for all that was asked for: a headless game does it in every step.
void Finish();

} // namespace Songs
