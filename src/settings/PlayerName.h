#pragma once
#include <string>

/// How the player is called: a number, until he writes a name.
namespace PlayerName {

std::string Shown();
/// An empty one changes nothing.
void Set(std::string_view name);

} // namespace PlayerName
