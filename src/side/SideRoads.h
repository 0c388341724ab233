#pragma once
#include "core/Values.h"

#include <array>
#include <string_view>

/// Three extra modes, named after their scenes in assets/scenes. `ActivityWnd` starts them, and opens again afterwards.
namespace SideRoads {

inline constexpr std::string_view Night = "night", Lanterns = "lanterns", Rain = "rain";
inline constexpr std::array all = {Night, Lanterns, Rain};

STORED(int, bestBlocks, "NightCourseBest", 0);
STORED(int, bestScore, "LanternRangeBest", 0);

/// Returns true if a result beats an earlier one. The very first result is never a new best.
constexpr bool IsNewBest(int result, int bestBefore) { return bestBefore > 0 && result > bestBefore; }

/// Opens the scene of a side road. Returns false while the game is already changing to another screen.
bool Enter(std::string_view road);
/// Goes home, where `ActivityWnd` opens again.
bool GoBack();

} // namespace SideRoads
