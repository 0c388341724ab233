#pragma once
#include "core/Values.h"

/// How often things were done and shown: what decides which window comes when.
namespace Counters {

STORED(bool, hasComeBack, "IsNewUser", false); ///< from the first return on another day to the next result
STORED(int, GamePlayNum, "GamePlayNum", 0);    ///< levels begun
inline Value<int> TotalPlayCount{0};           ///< runs finished since the game was started

// worlds
STORED(int, CurrentSceneIdIndex, "CurrentSceneIdIndex", 0); ///< whose turn it is in Worlds::inTurn

// songs
STORED(int, lastSuggested, "GetShouldPlaySongID", 0);          ///< SortId of the last next song that was not new
STORED_BY_ID(bool, wasOpened, "UnlockAndPlayedSongID", false); ///< by song
STORED(int, songsBought, "GemUnlockTime", 0);

// revives
STORED(int, EnterReviveCount, "EnterReviveCount", 0);
STORED(int, ShowReviveTimes, "ShowReviveTimes", 0); ///< of the present song
STORED(int, ReviveRetryNum, "ReviveRetryNum", 0);
STORED(int, timesPrepared, "ReplayTime", 0);

// windows
STORED(int, SettlementTimes, "SettlementTimes", 0);
STORED(int, ShowSettlementWndCount, "ShowSettlementWndCount", 0);
STORED(int, ShowPlayGameWndNum, "ShowPlayGameWndNum",
       0); ///< the first one counts when the player has followed its guide
STORED(int, OpenDiscoverBallNum, "OpenDiscoverBallNum", 0);
STORED(bool, isUnLockShop, "isUnLockShop", false);
STORED(bool, canPopMoreHardModeTip, "canPopMoreHardModeTip", true); ///< until a hard road was tried

} // namespace Counters
