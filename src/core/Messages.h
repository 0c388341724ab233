#pragma once
#include "core/Event.h"

/// How to play a song again: in the mode of the last run, or on its hard road.
enum class Replay { AsBefore, OnHardRoad };

/// Messages between screens, the road and the level, which don't know each other.
namespace Messages {

// what a level is asked to do; one that does not fit the moment changes nothing
inline Event<> LevelStart, LevelPause, LevelRevive;
inline Event<> LevelResume;           ///< after a countdown of three seconds
inline Event<> LevelGameMiss;         ///< makes the ball fall
inline Event<> LevelGameOverDirectly; ///< ends the run without offering a revive
inline Event<Replay> LevelRePlay;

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
