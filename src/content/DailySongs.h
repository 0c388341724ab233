#pragma once
#include "core/Daily.h"
#include "data/SongTable.h"

/// From the player's second day on, two locked songs are free each day, or one if only a few are locked.
namespace DailySongs {

/// Returns today's free songs. The first call each day picks them, and avoids yesterday's if possible.
SongList Today();
bool IsFree(int song);

// `firstSong` and `secondSong` are ids of songs, or -1
STORED(Calendar::Moment, drawnAt, "DailyFreeSongTime", Daily::never);
STORED(int, firstSong, "DailyFreeSongID", -1);
STORED(int, secondSong, "DailyFreeSongID2", -1);
STORED_BY_ID(bool, wasPlayed, "DailySongPlayed", false);

/// Returns the hot songs without today's free ones.
SongList HotSongs();

/// Moves today's free songs to the fourth and seventh place of a list.
void MoveInto(SongList& songs);

} // namespace DailySongs
