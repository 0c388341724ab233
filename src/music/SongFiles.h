#pragma once
#include "data/SongTable.h"
#include "engine/sound/Recordings.h"
#include "engine/time/Routine.h"

/// The charts and recordings of all songs. Some stay on the content server until a player wants them.
namespace SongFiles {

/// Returns the chart as text. If there is none, logs a warning and returns nullopt.
std::optional<std::string> ChartText(const SongData& song, bool isHard = false);
/// Loads one of the game's songs by its name, or one of the player's files by its path.
std::shared_ptr<const SongLoad> LoadSound(std::string_view file);

/// Downloads the recording and the charts. Returns an empty Ref if nothing is missing.
Ref<Running> Fetch(const SongData& song);
float DownloadProgress(const SongData& song); ///< how much of the recording has been downloaded, 0 to 1

} // namespace SongFiles
