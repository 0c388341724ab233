#pragma once
#include "core/Daily.h"
#include "data/SongTable.h"

/// From the player's second day on, two locked songs are free until midnight.
namespace DailySongs {

/// The first call of a day draws them. None when hardly anything is locked; never one of the day before.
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
