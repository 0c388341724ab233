#pragma once
#include <string_view>

/// The sounds that several screens play (assets/sounds).
namespace GameConfigConstants {

inline constexpr std::string_view Sound_Click = "click", Sound_Count = "count", Sound_Diamond = "diamond",
                                  Sound_Miss = "miss", Sound_HighestScore = "best",
                                  Sound_SettlementWhenFailed = "failed", Sound_StarActive = "star",
                                  Sound_Unlock = "unlock", Sound_LevelUp = "level_up", Sound_Revive = "revive",
                                  Sound_Firework1 = "cheer", Sound_Lantern = "lamp",
                                  Sound_LanternPerfect = "lamp_perfect";

} // namespace GameConfigConstants

/// The scenes (assets/scenes) that others load.
namespace SceneNames {

inline constexpr std::string_view Splash = "splash", Home = "home", Level = "level";

} // namespace SceneNames
