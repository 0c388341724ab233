#pragma once
#include "data/WeaponTable.h"

/// Gives players a ball with a buff whenever they have won enough stars.
namespace StarBall {

/// Returns the next ball. Returns nullptr if the player owns all of them, or can't win enough stars for it.
WeaponData* Goal();
/// Returns how many stars the player has won for the next ball. This can be more than its `SpecialNum`, because a run
/// can win several stars.
int Stars();
int StarsToGo(); ///< how many stars are missing for the next ball
bool IsEarned();

/// Gives the ball to the player. Stars beyond its `SpecialNum` count towards the next one. Returns nullptr if there are
/// too few stars.
WeaponData* Receive();

} // namespace StarBall
