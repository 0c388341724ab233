#pragma once

/// The first song teaches how to play. Who leaves it early begins it again the next time; later the player can ask for
/// it once more.
namespace Tutorial {

bool IsOwed();     ///< the game starts with it
bool IsAskedFor(); ///< home leads into it
bool IsFirst();    ///< the player has never finished a song

void Begin();
void Skip(); ///< who knows how to play goes on without it
void AskFor();
/// True when it was the first song of all.
bool Finish();

/// While the game is out of sight in the first song, that counts as left.
void LookAway(bool away);

} // namespace Tutorial
