#pragma once
#include "core/Daily.h"
#include "data/SongTable.h"

/// From the player's second day on, two locked songs are free until midnight; one, when hardly anything is locked.
namespace DailySongs {

/// The first call of a day draws them, and not those of the day before while there are others.
SongList Today();
bool IsFree(int song);

// -1 is none
STORED(Calendar::Moment, drawnAt, "DailyFreeSongTime", Daily::never);
STORED(int, first, "DailyFreeSongID", -1);
STORED(int, second, "DailyFreeSongID2", -1);
STORED_BY_ID(bool, wasPlayed, "DailySongPlayed", false);

/// What many play; today's free ones stand elsewhere.
SongList HotOnes();

/// Moves them to where the home screen shows them: the fourth and the seventh place.
void PlaceIn(SongList& songs);

} // namespace DailySongs
