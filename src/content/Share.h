#pragma once

namespace Share {

/// Copies an invitation to the game, to be pasted wherever the player's friends are.
void Invite();

} // namespace Share
