#pragma once
#include "data/SongTable.h"

/// What to play after a song.
namespace SongSuggestions {

/// For the large button: an open song that was never played, else one that is still locked, else one after the other.
SongData* Next();

/// For the list below the result: up to 20 songs, each once. It begins further down with every call.
SongList Recommended();

} // namespace SongSuggestions
