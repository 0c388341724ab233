#pragma once

/// Shows the first scene. The saves must be open.
void StartGame();
