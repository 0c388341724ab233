#pragma once
#include "core/Windows.h"
#include "engine/base/Living.h"
#include "play/Entry.h"

/// Takes the player from one screen to another. The functions that do so return false while another change of screen is
/// in progress.
namespace GameFlowManager {

/// Starts a level.
bool EnterGame(const Entry& entry);
/// Opens the scene of a side road, and covers the screen until it has loaded.
bool Enter(std::string_view scene);
bool GoHome();
/// Goes to the home screen and opens a window there.
bool GoHomeTo(const Windows::Name& window);
/// Returns true while the game changes to another screen, until that screen has loaded.
bool IsLeaving();
/// Prevents other changes of screen while `change` exists, for example while a result fades out to restart its level.
void BlockDuring(const Living& change);
/// Returns how much of the next level has loaded, 0 to 1.
float LoadedFraction();

} // namespace GameFlowManager
