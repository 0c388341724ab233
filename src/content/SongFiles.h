#pragma once
#include "data/SongTable.h"
#include "engine/sound/Recordings.h"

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
