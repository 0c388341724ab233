/*
 * Gives sound names as constants, so that a misspelt one fails to build.
 */
#pragma once
#include <string_view>

/// Names of common sounds (assets/sounds).
namespace SoundNames {

// Some constants differ from their text: `lantern` stands for "lamp", `levelUp` for "level_up".
inline constexpr std::string_view click = "click", count = "count", diamond = "diamond", miss = "miss", best = "best",
                                  failed = "failed", star = "star", unlock = "unlock", levelUp = "level_up",
                                  revive = "revive", cheer = "cheer", lantern = "lamp", lanternPerfect = "lamp_perfect";

} // namespace SoundNames
