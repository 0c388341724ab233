#pragma once
#include "data/SongTable.h"
#include "engine/sound/Recordings.h"
#include "engine/time/Routine.h"

/// Charts: those of the game, and in the player's folder those of his own songs.
namespace NoteLoader {

/// Nothing, and a line in the log, for a song that has none.
std::optional<std::string> Load(const SongData& song, bool hard = false);
/// One of the player's own leaves his list.
void DeleteDIYNote(std::string_view name);

} // namespace NoteLoader

namespace SongAudioLoader {

/// A song of the game by its name, or a file of the player's.
std::shared_ptr<const SongLoad> Load(std::string_view file);

} // namespace SongAudioLoader

/// Some songs stay on the content server until somebody wants them.
namespace SongFiles {

/// Brings sound and charts. Empty when nothing has to come, as with most songs.
Ref<Running> Fetch(const SongData& song);
float Share(const SongData& song); ///< how much of the sound has come, 0 to 1

} // namespace SongFiles
