#pragma once
#include "data/Reward.h"
#include "data/SongTable.h"
#include "data/Terms.h"
#include "services/EventLog.h"

/// Which song was played last, which one comes next, and which are open.
namespace Songs {

/// Below 0: one of the player's own.
STORED(int, lastPlayed, "LastPlaySongId", 0, [](int now, int) { EventLog::AddAboutPlayer("last_Song_id", now); });
int OfHome(); ///< its music: the last one played

/// Whether it can be played: it is the player's, or free today.
bool IsOpen(const SongData& song);
SongData* NextOpen(const SongData* song); ///< behind the last one comes the first
SongData* NextLocked(int sortId);         ///< none behind the last one

/// Locked ones that a player with so much has earned.
SongList EarnedBy(const PlayerNow& player);
/// After a new level, crown or snowflake.
void OpenWhatIsEarned();
int GroupBroughtBy(int level); ///< that of its last song; 1 before the first
/// Two balls, then one song after the other; nothing when all is the player's.
std::optional<Reward> GiftAfterRun();

/// The newest song that the player's level has brought since he last looked; none when he plays it already.
SongData* NewByLevel();
void LookAtNew();
/// It has come while he was playing, and he has not played it yet.
bool IsNew(const SongData& song);

/// Locked ones that the player can pay.
SongList Affordable();

} // namespace Songs
