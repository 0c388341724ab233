#pragma once
#include "core/Event.h"

/// How to play a song again: in the mode of the last run, or on its hard road (not used yet).
enum class Replay { AsBefore, OnHardRoad };

/// Messages between screens, the road and the level, which don't know each other.
namespace Messages {

// commands to the level; it ignores those that don't make sense at the moment
inline Event<> LevelStart, LevelPause, LevelRevive;
inline Event<> LevelResume;           ///< continues the song after a countdown of three seconds
inline Event<> LevelGameMiss;         ///< makes the ball fall
inline Event<> LevelGameOverDirectly; ///< ends the run without offering a revive
inline Event<Replay> LevelRePlay;

// news from the level, and effects
inline Event<int> LevelUpdateText;          ///< the score changed
inline Event<int, int> LevelReduceHp;       ///< lives changed: how many are left, out of how many
inline Event<int> LevelRoundTransition;     ///< a round of an endless run starts; carries its number
inline Event<float> EndLessSpeedBannerMove; ///< carries the new speed of an endless run; 1 is the song's own
inline Event<> Accent;                      ///< the ball landed on a strong note
inline Event<int> ChangeWeather;            ///< index of a colour scheme; 3 starts a shower if there is no such scheme
inline Event<int> Shake;                    ///< shakes every object with a CameraShake; carries 1 for a light shake

// news about the player's account
inline Event<> UpdateResource; ///< the counters should show the current amounts
inline Event<> ShowExpText;    ///< the level bar should show what the last run added
inline Event<> UpdateShop;     ///< the player's balls, blocks or ornaments changed, or which of them are in use
inline Event<> UnlockSongUI;   ///< songs were unlocked, or a free song's day is over

} // namespace Messages
