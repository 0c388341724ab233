#pragma once
#include "core/Event.h"
#include "core/Values.h"
#include "engine/store/Files.h"
#include "engine/time/Routine.h"

/// Newer tables, songs and covers, from the server that the configuration names (`addressContent`, core/Switches.h).
/// docs/serving-songs.md tells how to serve some. What lies there in the folder start comes while the game starts and
/// the player is at home; what lies in later comes when somebody wants it.
///
/// A file counts only when all of it is there and is what the server's list says. Until then the old one stays.
namespace ContentServer {

inline Value<bool> rests{false}; ///< a song that is played has the computer to itself

std::string Address(std::string_view name); ///< on the server

/// Asks what is new. It ends when the game can go on with its start, after three seconds at the latest; the rest comes
/// meanwhile.
Routine Begin();

/// The newest file of that name that is there, such as "covers/comet.png": one that has come, or the game's own.
Files::Path Find(std::string_view name);

/// Saves need room more than newer songs do: downloads leave so many bytes free on the disk.
inline Value<uint64_t> leavesFree{100'000'000};

/// Brings what only the server has. It ends when all is there or cannot come; empty when there is nothing to wait for.
Ref<Running> Fetch(const std::vector<std::string>& names);
float Share(std::string_view name); ///< how much of it has come, 0 to 1
inline Event<> Came;                ///< one more file is there, or a newer one
bool IsReached();                   ///< false when the last answer did not come

} // namespace ContentServer
