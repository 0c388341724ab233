#pragma once
#include "core/Event.h"

#include <string>

namespace Share {

/// Copies an invitation to the game, to be pasted wherever the player's friends are.
void Invite();
inline Event<> Invited;
/// The same with other words.
void Copy(const std::string& text);

} // namespace Share
