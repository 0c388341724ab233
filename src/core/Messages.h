#pragma once
#include "core/Event.h"

/// What screens, road and level tell each other without knowing one another.
namespace Messages {

// what a level is asked to do; one that does not fit the moment changes nothing
inline Event<> LevelStart, LevelPause, LevelRevive;
inline Event<> LevelResume;           ///< in three seconds
inline Event<> LevelGameMiss;         ///< the ball dies
inline Event<> LevelGameOverDirectly; ///< the player leaves
inline Event<int> LevelRePlay;        ///< 0 in the same mode, 1 the hard chart

// what a level shows
inline Event<int> LevelUpdateText;          ///< the score
inline Event<int, int> LevelReduceHp;       ///< lives that are left, and all
inline Event<int> LevelRoundTransition;     ///< the round of an endless run that begins
inline Event<float> EndLessSpeedBannerMove; ///< an endless run has got faster: times the song's own speed
inline Event<> Accent;                      ///< the ball has come down on a strong note
inline Event<int> ChangeWeather;            ///< a colour scheme, or 3: a marked block
inline Event<int> Shake;

// what the player has
inline Event<> UpdateResource; ///< the counters show what there is now: icons that flew to them have arrived
inline Event<> ShowExpText;    ///< the level's bar fills with what the last run has brought
inline Event<> UpdateShop;     ///< there is something new in it
inline Event<> UnlockSongUI;   ///< songs have opened, or their day is over

} // namespace Messages
