#pragma once
#include "engine/base/Job.h"
#include "engine/sound/Clip.h"

#include <filesystem>
#include <memory>
#include <string>

/// A song that is loading or has finished loading. Loading stops when the last std::shared_ptr to it is gone.
struct SongLoad final : Living {
    bool isDone = false; ///< `clip` or `error` is set
    std::shared_ptr<const Clip> clip;
    std::string error;

    float progress() const { return isDone ? 1 : job->progress(); }
    Ref<Job> job;
};

/// Loads songs in the background and keeps them in memory. When they take more than 150 MB, the least recently used
/// ones are freed.
///
///     std::shared_ptr<const SongLoad> song = Recordings::Load("slow-ferry.flac");
///     bar.fill = song->progress();                      // every frame
///     if (song->clip) music.clip = song->clip;          // once song->isDone
namespace Recordings {

/// Loads a song. If it is still in memory, it is ready at once, otherwise at the start of a later frame.
std::shared_ptr<const SongLoad> Load(const std::filesystem::path& file);

/// Adds a song that has already been decoded at `Sound::rate`.
void Add(const std::filesystem::path& file, std::shared_ptr<const Clip> clip);

/// Keeps track of the songs in use. Called by `Sound::Step`.
void Step();

} // namespace Recordings
