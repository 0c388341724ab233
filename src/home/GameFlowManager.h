#pragma once
#include "data/SongTable.h"
#include "engine/base/Living.h"

/// The ways from one screen to another. Of several that are taken at once only the first leads somewhere: the others
/// answer false.
namespace GameFlowManager {

/// Starts the level of a song. `source` tells the event log what the player has pressed.
bool EnterGame(SongData& song, std::string_view source);
/// Another scene to play in, covered until it is read.
bool Enter(std::string_view scene);
bool GoHome();
/// Whether one of them has been taken and has not led there yet.
bool IsLeaving();
/// Counts as such a way for as long as that lives: a result that fades out to show the same level again.
void LeaveWith(const Living& way);
/// How much of the next level is read, from 0 to 1.
float LoadedShare();

} // namespace GameFlowManager
