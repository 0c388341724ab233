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
NAME(OnResume_DownTouch)
NAME(PauseEvent_UpTouch)

// what the level's display shows
NAME(LevelActivePauseBtn) ///< bool: the run can be paused
NAME(LevelActiveFeverIcon)
NAME(LevelGameMiss)
NAME(LevelReduceHp) ///< std::string: lives, "/", lives at the start
NAME(LevelPopText)  ///< std::string: the perfect combo, "_", a grade, MISS or nothing
NAME(LevelPopBossSurplusText)
NAME(LevelUpdateText) ///< int: the score
NAME(LevelFeverRate)
NAME(LevelFeverPop)
NAME(LevelStarActive)
NAME(LevelCardCountText) ///< int: fragments
NAME(SetCoinNum)
NAME(EndLessSpeedBannerMove)
NAME(BuffMissToNormal)
NAME(BuffNormalToPerfect)
NAME(BuffAddScore)

// the player's things
NAME(UpdateResource) ///< stars, diamonds or revive coins
NAME(ResourceChanged)
NAME(ShowExpText)
NAME(EquipWeapon) ///< std::string: the old ball's id and the new one's, with a comma
NAME(UpdateShop)
NAME(UpdateAllSkinAndWeapon)
NAME(UnlockSongUI)
NAME(UnlockEquipUI)
NAME(GetInsertEquip)
NAME(SetInsertEquipActive)
NAME(RestoreCallBack)

// screens
NAME(LanguageChangeUI)
NAME(FavoriteDisplay)
NAME(FirstGoNext)
NAME(DisplayTryPlayBtn)
NAME(RefreshCardFragmentCount)
NAME(RefreshSettlementSongData)
NAME(ShowInterstitialVideoSuccess)
NAME(AttributionComplete)

// scenery
NAME(LightMove)
NAME(AuroraChangeColor)

} // namespace GameEventNames

#undef NAME

/// The templates of what stands along a road.
namespace SceneObjectNames {

inline constexpr std::string_view SceneObj_StarNew_Note = "StarNew", SceneObj_FC_Note = "Star_FC",
                                  SceneObj_Diamond = "Diamond", SceneObj_StarPoint = "StarPoint",
                                  SceneObj_CrownPoint = "CrownPoint", SceneObj_CheckPoint = "CheckPoint",
                                  SceneObj_CheckPoint_Thai = "CheckPoint_Thai", SceneObj_Bomb = "Bomb",
                                  SceneObj_Boss = "BossHurtAni", SceneObj_Boss_InkWash = "BossHurtAni_inkwash",
                                  SceneObj_EndStar = "EndStar", SceneObj_ProgressPoint = "ProgressPoint",
                                  SceneObj_CoinEffect = "CollectFX", SceneObj_HighPoint = "HighPoint",
                                  SceneObj_GuideArrow = "GuideArrow", SceneObj_RoundStartPoint = "RoundPoint",
                                  SceneEffect_Fever = "Fever";

} // namespace SceneObjectNames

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
