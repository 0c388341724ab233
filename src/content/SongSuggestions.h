#pragma once
#include "data/SongTable.h"

/// What to play after a song.
namespace SongSuggestions {

/// For the large button: a song that can be played now. New songs come first, then those with stars left to win, then
/// all others. Within each group they take turns.
SongData* Next();

/// For the list below the result: up to 20 songs, each once. It begins further down with every call.
SongList Recommended();

/// Nothing of the game calls this yet: lists keep their order. Of the first three songs the chosen one leads the list,
/// and the others follow from the twentieth place on.
SongList ChosenFirst(SongList songs, int chosen);

} // namespace SongSuggestions
