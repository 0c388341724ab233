#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The game's own files and the player's. If a file is missing or the disk is full, the return value says so. Nothing
/// throws.
///
///     if (auto chart = Files::Read(Files::Saves("charts/1007.json"))) …
namespace Files {

using Path = std::filesystem::path;

/// Sets the folder for the player's saves and the cache. Call it once, before anything is read.
void SetSavesFolder(const Path& folder);

/// Return the path of an asset (in any letter case), of a save, or of a cached file that can be downloaded again. If an
/// asset is missing, or a name leads out of its folder, the path is empty and can't be read or written.
Path Assets(std::string_view name = {});
Path Saves(std::string_view name = {});
Path Cache(std::string_view name = {});

std::optional<std::string> Read(const Path& file);
std::optional<uint64_t> Length(const Path& file);
bool Exists(const Path& path);

/// The suffix of files that are still being written. It has to be unique to the game, which deletes all files with this
/// suffix when it starts.
constexpr const char* unfinished = ".songroad-new";

/// Replaces a file as a whole. Even after a crash, it has the old text or the new one, never half of it. Only the
/// player's own account can read the file.
bool Write(const Path& file, std::string_view text);
bool Append(const Path& file, std::string_view text);
bool Move(const Path& from, const Path& to); ///< replaces `to`
bool Remove(const Path& path);               ///< removes whole folders, too

/// Returns an unused name to keep a damaged file under, in case somebody still needs it: "key.damaged-1".
Path NameForDamaged(const Path& file);

/// Locks a file until the program ends. Returns false if another program has already locked it.
bool Claim(const Path& file);

enum class Depth { Folder, Deep };

/// Returns the files whose names match a pattern such as "*.json", sorted by path. `Deep` includes subfolders.
std::vector<Path> List(const Path& folder, const std::string& pattern = "*", Depth depth = Depth::Folder);

} // namespace Files
