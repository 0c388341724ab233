#pragma once
#include "data/WeaponTable.h"

/// New stars lead to one ball with a bonus after the other.
namespace StarBall {

/// The one that they lead to now; none when the player has them all, or too few stars are left to be won.
WeaponData* Goal();
/// New stars on the way to it. Its `SpecialNum` are enough; the last run may have brought some more.
int Stars();
bool IsEarned();

/// Gives it, once, and begins the way to the next one.
WeaponData* Receive();

} // namespace StarBall
