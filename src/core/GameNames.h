#pragma once
#include <string_view>

#define NAME(name) inline constexpr std::string_view name = #name;

/// The messages of the game (see Messages), with what they carry.
namespace GameEventNames {

// the course of a level
NAME(LevelStart)
NAME(LevelPause)
NAME(LevelResume)
NAME(LevelRevive)
NAME(LevelRePlay)          ///< int: 0 in the same mode, 1 the hard chart
NAME(LevelRoundTransition) ///< int: the round of an endless run that begins
NAME(LevelGameOverDirectly)
NAME(InputIsEnable)
NAME(PauseEvent_UpTouch)

// what the level's display shows
NAME(LevelActivePauseBtn) ///< bool: the run can be paused
NAME(LevelActiveFeverIcon)
NAME(LevelGameMiss)
NAME(LevelReduceHp)      ///< std::string: lives, "/", lives at the start
NAME(LevelPopText)       ///< std::string: the perfect combo, "_", a grade, MISS or nothing
NAME(LevelUpdateText)    ///< int: the score
NAME(LevelCardCountText) ///< int: fragments
NAME(SetCoinNum)
NAME(EndLessSpeedBannerMove)
NAME(BuffMissToNormal)
NAME(BuffNormalToPerfect)

// the player's things
NAME(UpdateResource) ///< stars, diamonds or revive coins
NAME(ShowExpText)
NAME(EquipWeapon) ///< std::string: the old ball's id and the new one's, with a comma
NAME(UpdateShop)
NAME(UnlockSongUI)

// screens
NAME(LanguageChangeUI)

} // namespace GameEventNames

#undef NAME

/// The sounds that several screens play (assets/sounds).
namespace GameConfigConstants {

inline constexpr std::string_view Sound_Click = "click", Sound_Count = "count", Sound_Diamond = "diamond",
                                  Sound_Miss = "miss", Sound_HighestScore = "best",
                                  Sound_SettlementWhenFailed = "failed", Sound_StarActive = "star",
                                  Sound_Unlock = "unlock", Sound_LevelUp = "level_up", Sound_Revive = "revive",
                                  Sound_Firework1 = "cheer";

} // namespace GameConfigConstants

/// The scenes (assets/scenes) that others load.
namespace SceneNames {

inline constexpr std::string_view Splash = "splash", Home = "home", Level = "level";

} // namespace SceneNames
