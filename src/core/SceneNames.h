#pragma once
#include <string_view>

/// The scenes that the code loads by name (assets/scenes).
namespace SceneNames {

inline constexpr std::string_view splash = "splash", home = "home", level = "level";

} // namespace SceneNames
