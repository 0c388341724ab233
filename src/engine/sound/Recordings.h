#pragma once
#include "engine/base/Job.h"
#include "engine/sound/Clip.h"

#include <filesystem>
#include <memory>
#include <string>

/// A song on its way into memory. Who no longer wants it lets go of it.
struct SongLoad final : Living {
    bool done = false; ///< from now on there is a clip or a reason why not
    std::shared_ptr<const Clip> clip;
    std::string error;

    float progress() const { return done ? 1 : job->progress(); }
    Ref<Job> job;
};

/// Songs are decoded beside the game and stay in memory, 150 MB of them: the one unused longest goes first.
///
///     std::shared_ptr<const SongLoad> song = Recordings::Load("slow-ferry.flac");
///     bar.fill = song->progress();                      // every frame
///     if (song->clip) music.clip = song->clip;          // once song->done
namespace Recordings {

/// Done at once if it is still there, else at the start of a frame.
std::shared_ptr<const SongLoad> Load(const std::filesystem::path& file);

/// Takes in what somebody has decoded already, at the card's rate.
void Add(const std::filesystem::path& file, std::shared_ptr<const Clip> clip);

/// Notices who is in use; `Sound::Step` calls it.
void Step();

} // namespace Recordings
