#pragma once
#include "data/SongTable.h"

/// Finds songs by what the player types.
namespace SongSearch {

/// Those with one of these words in their title or artist, whatever the case of the letters.
SongList Matching(std::string_view query);

/// Some that many play, locked ones first: what else might please.
SongList Popular();

} // namespace SongSearch
