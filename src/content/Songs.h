#pragma once
#include "data/Reward.h"
#include "data/SongTable.h"
#include "data/Terms.h"
#include "services/EventLog.h"

/// Which song was played last, which one comes next, and which are open.
namespace Songs {

/// The id is below 0 for the player's own songs.
STORED(int, lastPlayed, "LastPlaySongId", 0,
       [](int now, int) { EventLog::AddAboutPlayer("last_Song_id", now < 0 ? EventLog::Value("own") : now); });
int LastGameSong(); ///< returns the id of the last song played or, if that isn't one of the game's own, of another one

/// Returns true if the player can play the song: it is unlocked, or free today.
bool IsOpen(const SongData& song);
SongData* NextUnlocked(const SongData* song); ///< after the last one, returns the first song
SongData* NextLocked(int sortId);             ///< returns nullptr if no later song is locked

/// Returns the locked songs that `player` has earned with their level, crowns and snowflakes.
SongList EarnedBy(const PlayerNow& player);
/// Unlocks songs that the player has earned. Call this after the player gains a level, a crown or a snowflake.
void UnlockEarned();
int GroupAtLevel(int level); ///< returns the group of the last song that this player level or a lower one unlocks, or 1
/// Returns one of two balls, or the next locked song if the player owns both. Returns nullopt if no song is locked
/// either.
std::optional<Reward> GiftAfterRun();

/// Returns the newest song that a player level has unlocked since the last `MarkNewAsSeen`, or nullptr. Leaves out
/// songs that the player has played.
SongData* NewFromLevel();
void MarkNewAsSeen();
/// Returns true if the player hasn't played the song yet, and it is new in the game or came with a player level.
bool IsNew(const SongData& song);

/// Returns locked songs that the player has enough diamonds for. Leaves out festival songs, and songs that the player
/// can also borrow by watching a video.
SongList Affordable();

} // namespace Songs
