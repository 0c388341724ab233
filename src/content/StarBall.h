#pragma once
#include "data/WeaponTable.h"

/// New stars lead to one ball with a bonus after the other.
namespace StarBall {

/// The one that they lead to now; none when the player has them all.
WeaponData* Goal();
/// How much of the way is done: 0 to 1.
float Progress();
bool IsEarned();

/// Gives it, once, and begins the way to the next one.
WeaponData* Receive();

} // namespace StarBall
