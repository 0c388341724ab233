#pragma once

/// New stars bring three rewards, one after the other: endless runs, a ball, a world. Then only balls are left.
namespace StarTask {

constexpr int ball = 4013; ///< of the second one

/// Whether stars lead to anything yet.
bool IsThere();
/// So many new stars bring this ball, long before its level does; 0 when none do.
int StarsFor(int id);
/// Tells how many stars the next reward takes, and what it is.
void Tell();
/// Gives the rewards for which the player has collected enough.
void Update();

} // namespace StarTask
