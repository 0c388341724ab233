#pragma once
#include "data/SongTable.h"

/// From the player's second day on, two locked songs are free until midnight.
namespace GameFlowManager {

/// The first call of a day draws them. Fewer when hardly anything is locked; never one of the day before.
SongList GetDailyFreeSongData();
/// Moves them to where the home screen shows them: the fourth and the seventh place.
void SetSongListData(SongList& songs);

} // namespace GameFlowManager
