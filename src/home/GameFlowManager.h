#pragma once
#include "core/Windows.h"
#include "engine/base/Living.h"
#include "play/Entry.h"

/// The ways from one screen to another. Of several that are taken at once only the first leads somewhere: the others
/// answer false.
namespace GameFlowManager {

/// Starts a level.
bool EnterGame(const Entry& entry);
/// Another scene to play in, covered until it is read.
bool Enter(std::string_view scene);
bool GoHome();
/// Goes to the home screen, and opens this window there.
bool GoHomeTo(const Windows::Name& window);
/// True from the press until the next screen stands.
bool IsLeaving();
/// While `way` lives, no other change of screen begins: a result that fades out to show the same level again.
void LeaveWith(const Living& way);
/// How much of the next level is read, from 0 to 1.
float LoadedShare();

} // namespace GameFlowManager
