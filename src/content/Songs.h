#pragma once
#include "core/Counters.h"
#include "data/SongTable.h"
#include "services/AnalyticHelper.h"

/// Which song is played, which one comes next, and which are open.
namespace Songs {

/// That of the next level; none before the first was chosen.
inline Value<SongData*> present{nullptr, [](SongData*, SongData*) { Counters::ShowReviveTimes = 0; }};
/// Below 0: one of the player's own.
STORED(int, lastPlayed, "LastPlaySongId", 0,
       [](int now, int) { AnalyticDataHelper::SetUserProperty("last_Song_id", now); });
int OfHome(); ///< its music: the last one played

/// Whether it can be played. One that only waits for the player's level opens by itself when that is reached.
bool IsOpen(SongData& song);
SongData* NextOpen(const SongData* song); ///< behind the last one comes the first

/// The newest song that the player's level has brought since he last looked; none when he plays it already.
SongData* NewByLevel();
void LookAtNew();
/// It has come while he was playing, and he has not played it yet.
bool IsNew(const SongData& song);

/// Locked ones that cost less than the player has.
SongList Affordable();

} // namespace Songs
