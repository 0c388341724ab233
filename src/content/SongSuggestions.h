#pragma once
#include "data/SongTable.h"

/// Suggests what to play after a song.
namespace SongSuggestions {

/// Returns an open song to play next. Songs that the player has never opened come first, then songs with stars left to
/// win, then all others. Songs that have been opened take turns.
SongData* Next();

/// Returns about 20 songs for the list below the result. Locked ones take turns.
SongList Recommended();

/// Not used yet. If the chosen song is one of the first three, moves it to the front. Moves the rest of the three
/// back to the twentieth place.
SongList ChosenFirst(SongList songs, int chosen);

} // namespace SongSuggestions
