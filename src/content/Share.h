#pragma once
#include "core/Event.h"

#include <string>

namespace Share {

/// Copies an invitation to the game, to be pasted wherever the player's friends are.
void Invite();
void Invite(const std::string& words);
inline Event<> Invited;

} // namespace Share
