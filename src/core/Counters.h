#pragma once
#include "core/Values.h"

/// Counts what the player has done and seen, so that the game can decide what to show next.
namespace Counters {

STORED(bool, hasComeBack, "IsNewUser", false); ///< set at each start from the second day on; SettlementWnd resets it
STORED(int, levelsStarted, "GamePlayNum", 0);  ///< levels opened or replayed from the result, but no other restarts
inline Value<int> runsThisSession{0};          ///< runs that have ended since the game started, finished or not

// worlds
STORED(int, worldTurn, "CurrentSceneIdIndex", 0); ///< index of the next world among those that take turns
constexpr int prizeWorld = -1;                    ///< value of worldTurn when the world from the star tasks comes next

// songs
/// SortId of the song that was suggested last, not counting songs that the player had never opened.
STORED(int, lastSuggested, "GetShouldPlaySongID", 0);
/// For each song: true once the player has opened the window that starts it.
STORED_BY_ID(bool, wasOpened, "UnlockAndPlayedSongID", false);
STORED(int, songsBought, "GemUnlockTime", 0);

// revives
STORED(int, revivesOffered, "EnterReviveCount", 0);
STORED(int, revivesOfferedInSong, "ShowReviveTimes", 0); ///< since the song was opened, or replayed from its result
STORED(int, restartsAfterFall, "ReviveRetryNum", 0);
STORED(int, timesPrepared, "ReplayTime", 0); ///< not used yet: openings of PrepareWnd, except after a fall

/// Counts a level that was opened, or replayed from its result.
inline void AddStartedLevel() {
    ++levelsStarted;
    revivesOfferedInSong = 0;
}

// windows
STORED(int, resultsShown, "ShowSettlementWndCount", 0);
/// Returns true up to the fourth result page, while beginners get extra help.
inline bool SeesFirstResults() { return resultsShown <= 4; }
STORED(int, prepareWindowsShown, "ShowPlayGameWndNum", 0); ///< 0: GuideWnd opens instead of PrepareWnd
STORED(int, ballsFound, "OpenDiscoverBallNum", 0);
STORED(bool, isShopUnlocked, "isUnLockShop", false);
STORED(bool, suggestsHardRoad, "canPopMoreHardModeTip", true); ///< false once the player has tried a hard road

} // namespace Counters
