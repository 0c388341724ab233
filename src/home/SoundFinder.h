#pragma once
#include "engine/base/Job.h"
#include "engine/store/Files.h"

#include <chrono>

/// One of the player's sound files, with everything that its row in `DIYSearchWnd` shows.
struct SoundFile {
    Files::Path file;
    std::string name;
    Files::Path place; ///< the folders that the row shows, such as "Band/Album"
    std::string artist = {};
    std::string searchText = {}, sortKey = {}; ///< made from the members above by `UpdateKeys`

    void UpdateKeys();
    /// Returns the artist and the folders, but no folder that only repeats the artist.
    std::string Details() const;
};

/// Finds the player's sound files, and reads their titles. Functions with a `JobStatus` take long, so run them as a
/// `Job`.
namespace SoundFinder {

/// Returns the files that already have a road, with the titles shown in the game. If a file has moved, no folder is
/// shown: the game only has a link to it in the saves.
std::vector<SoundFile> FilesOfSongs();

/// Finds all sound files below `folder` and in the dropped folders, and adds the dropped files and those in `known`,
/// which may be anywhere. Files that aren't in `known` get the title and artist from their names.
std::vector<SoundFile> Find(const Files::Path& folder, const std::vector<Files::Path>& dropped,
                            std::vector<SoundFile> known, JobStatus& status);

/// Reads the titles and artists of these files. Returns those that it has read within `maxTime`, but at least one.
std::vector<SoundFile> ReadTitles(std::vector<SoundFile> sounds, std::chrono::milliseconds maxTime,
                                  const JobStatus& status);

} // namespace SoundFinder
