#pragma once
#include "core/Values.h"

#include <string_view>

/// Three short other ways to play. Each is a scene of that name (assets/scenes). `ActivityWnd` leads there, and each
/// leads back to it.
namespace SideRoads {

inline constexpr std::string_view Night = "night", Lanterns = "lanterns", Rain = "rain";

STORED(int, mostBlocks, "NightCourseBest", 0);
STORED(int, mostPoints, "LanternRangeBest", 0);

/// False when another way has been taken already.
bool Enter(std::string_view road);
/// Home, with their page open.
bool GoBack();
/// Whether home opens their page, too. Asked once.
bool HasComeBack();

} // namespace SideRoads
