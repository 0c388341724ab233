#pragma once
#include "core/Event.h"
#include "core/Values.h"
#include "engine/store/Files.h"
#include "engine/time/Routine.h"

/// Downloads newer tables, songs and covers from the server in `addressContent` (core/Switches.h). Files in its folder
/// `start` are downloaded while the game starts and the player is at home, files in `later` when they are needed. Newer
/// versions of files that the player already has are always downloaded at the start.
/// docs/serving-songs.md explains how to run a server.
///
/// A file is used once it is complete and matches the server's list. Until then the old one stays.
namespace ContentServer {

inline Value<bool> isPaused{false}; ///< stops downloads during a run

std::string Address(std::string_view name); ///< returns the address of a file on the server

/// Looks for new files. Ends as soon as the game can go on, after three seconds at most. The rest is downloaded in the
/// background.
Routine Start();

/// Returns the newest file with this name, such as "covers/comet.png": a downloaded one, or the game's own.
Files::Path Find(std::string_view name);
/// Like `Find`, but starts to download an image that only the server has. `FileArrived` reports it.
Files::Path FindImage(std::string_view name);

/// How many bytes downloads leave free on the disk, so that the game can still save.
inline Value<uint64_t> minFreeBytes{100'000'000};

/// Downloads files that only the server has, before all others. Ends when all are here or have failed. If it is
/// stopped, they are still downloaded, but together with the others. Returns nullptr if there is nothing to wait for.
Ref<Running> Fetch(const std::vector<std::string>& names);
float Progress(std::string_view name); ///< how much of an unfinished file is here, 0 to 1; 0 for complete files
inline Event<> FileArrived;            ///< reports a new file, or a newer version of one
bool IsReachable();                    ///< false if the last download couldn't reach the server

} // namespace ContentServer
