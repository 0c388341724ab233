#pragma once
#include <string_view>

/// The main scenes in assets/scenes. Those of the side roads are in side/SideRoads.h.
namespace SceneNames {

inline constexpr std::string_view splash = "splash", home = "home", level = "level";

} // namespace SceneNames
