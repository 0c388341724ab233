#pragma once
#include "core/GameContext.h"
#include "core/Progress.h"
#include "data/SongTable.h"
#include "services/AnalyticHelper.h"

namespace GameContext {

/// The song that the next level plays; none before the first was chosen.
inline Value<SongData*> PlaySong{nullptr, [](SongData*, SongData*) {
                                     ShowReviveTimes = 0;
                                     NativeReviveTimes = 0;
                                 }};
/// Below 0: one of the player's own.
STORED(int, LastPlaySongId, 0, [](int now, int) { AnalyticDataHelper::SetUserProperty("last_Song_id", now); });
int mBackgroundId(); ///< the song of the home screen: the last one played

} // namespace GameContext

/// Which song comes next.
namespace GameFlowManager {

/// Whether it can be played. One that only waits for the player's level opens by itself when that is reached.
bool IsOpen(SongData& song);
SongData* GetNextMusic(const SongData& song);
SongData* GetNextUnlockMusic(const SongData* song); ///< behind the last one comes the first
SongData* GetNextUnlockMusic2();                    ///< to suggest: open and never played

/// Level windows offer endless runs.
inline bool IsEndless() { return GameContext::endlessFeature && GameContext::endlessmode_open > 0; }

/// Opens the song that this level of the player brings, and shows it. False when there is none.
bool ShowLevelUp(int level);
/// Offers the locked songs that the player can pay for.
bool ShowGoldFillPop();

/// Starts a level at once, for developers.
void QuickPlay(int song);

} // namespace GameFlowManager
