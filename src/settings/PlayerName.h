#pragma once
#include <string>

/// The player's name. Until they choose one, it is "Player" and a random number.
namespace PlayerName {

std::string Shown();
/// Ignores empty names.
void Set(std::string_view name);

} // namespace PlayerName
