#pragma once

/// The first song teaches how to play. If new players quit the game before its end, the next start begins with it
/// again. Players can repeat it from the settings.
namespace Tutorial {

bool IsUnfinished();    ///< true: the player hasn't finished or skipped the tutorial, or is repeating it
bool IsDue();           ///< true: home sends the player to the tutorial
bool WasEverFinished(); ///< true: the player has finished or skipped the tutorial at least once

void Begin();
void Skip(); ///< for players who know how to play
void Repeat();
/// Returns true if the player hadn't finished or skipped the tutorial before.
bool Finish();

/// Call this when the game goes into the background, and when it comes back. If players quit in between, during their
/// first song, the next start begins with that song again.
void SetInBackground(bool isAway);

} // namespace Tutorial
