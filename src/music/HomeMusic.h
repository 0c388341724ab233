#pragma once
#include "core/Values.h"
#include "data/SongTable.h"

/// Plays music on the home screen, usually the song that the player played last.
namespace HomeMusic {

/// Returns the last song played, which may be one of the player's own. If that has been removed or its file can't be
/// found, returns the own song played before it. Returns nullptr if the game has no songs.
SongData* Song();
void Play();
void Stop();
inline Value<bool> isOn{false};
inline Value<int> songId{0}; ///< the song that `Play` has started

} // namespace HomeMusic
