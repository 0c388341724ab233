#pragma once
#include "core/GameLog.h"
#include "core/Values.h"

/// How far the player has come, and how often things were shown: what decides which window comes when.
namespace GameContext {

/// 1 never played, 2 begun, 0 finished.
STORED(int, NeedTutorial, 1, [](int now, int before) {
    if (now == 0 && before == 1) GameLog::Debug("Level finished: tutorial");
});
STORED(int, FirstTutorial, 1); ///< the same, without later repetitions
inline bool IsNeedTutorial() { return NeedTutorial == 1; }

STORED(bool, IsNewUser, false); ///< from the first return on another day to the next result
STORED(int, GamePlayNum, 0);    ///< levels begun

// worlds and balls in levels
STORED(int, sceneId, 2013);
STORED(int, CurrentSceneIdIndex, 0); ///< in SceneIdList
STORED(int, endlessmode_open, 1);    ///< the switch of the prepare window

// songs
STORED(int, LastClickSongId, 1001);
STORED(int, GetShouldPlaySongID, 0);              ///< the result's suggestion
STORED_BY_ID(bool, UnlockAndPlayedSongID, false); ///< by song
STORED(int, GemUnlockTime, 0);

// revives
STORED(int, EnterReviveCount, 0);
STORED(int, ShowReviveTimes, 0); ///< of the present song
STORED(int, ReviveRetryNum, 0);
STORED(int, ReplayTime, 0);

// windows
STORED(int, SettlementTimes, 0);
STORED(int, ShowSettlementWndCount, 0);
STORED(int, ShowPlayGameWndNum, 0); ///< the first one counts when the player has followed its guide
STORED(int, OpenDiscoverBallNum, 0);
STORED(bool, isUnLockShop, false);
STORED(bool, canPopMoreHardModeTip, false);
STORED_BY_ID(int, ShopSkinUnlockProgress, 0); ///< videos watched, by entry of the shop

} // namespace GameContext
