#pragma once

/// Opens what the player has saved and shows the first scene.
void StartGame();
