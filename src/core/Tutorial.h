#pragma once

/// The first song teaches how to play. Players who leave it early start it again the next time, and they can repeat it
/// later.
namespace Tutorial {

bool IsUnfinished(); ///< the game starts with it, not with home
bool IsDue();        ///< home sends the player there
bool IsFirst();      ///< the player has never finished a song

void Begin();
void Skip(); ///< for players who know how to play
void Repeat();
/// Returns true if this was the player's very first song.
bool Finish();

/// Call this when the game goes into the background, and when it comes back. In between, a first song that is running
/// counts as left early.
void SetInBackground(bool away);

} // namespace Tutorial
