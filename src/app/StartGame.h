#pragma once

/// Shows the first scene. What the player has saved is open.
void StartGame();
