#pragma once

namespace GameFlowManager {

/// Copies an invitation to the game, to be pasted wherever the player's friends are.
void DoShareAppStore();

} // namespace GameFlowManager
