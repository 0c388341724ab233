#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Files of the game and of the player. What is missing or cannot be done is an answer, never an error.
///
///     if (auto chart = Files::Read(Files::Saves("charts/1007.json"))) …
namespace Files {

using Path = std::filesystem::path;

/// The folder that holds the player's saves and, in it, the cache. Said once, before anything is read.
void KeepIn(const Path& folder);

/// Places of the game's own files (in any letter case), the player's files, and what can be fetched again. A name
/// that is missing among the assets or leads out of its folder gives an empty path: nothing can be done there.
Path Assets(std::string_view name = {});
Path Saves(std::string_view name = {});
Path Cache(std::string_view name = {});

std::optional<std::string> Read(const Path& file);
std::optional<uint64_t> Length(const Path& file);
bool Exists(const Path& path);

/// What is written here only the player can read. Write puts down the whole text or nothing: whoever reads meanwhile,
/// or after a crash, finds the old one or the new one.
bool Write(const Path& file, std::string_view text);
bool Append(const Path& file, std::string_view text);
bool Move(const Path& from, const Path& to); ///< over what was there
bool Remove(const Path& path);               ///< folders with everything in them

/// A free name beside it for a damaged file that somebody may still want: "key.damaged-1".
Path Aside(const Path& file);

/// Keeps this file for the running program alone; false while another one has it.
bool Claim(const Path& file);

enum class Depth { Folder, Deep };

/// Files by the pattern of their names, such as "*.json", in the order of their names.
std::vector<Path> List(const Path& folder, const std::string& pattern = "*", Depth depth = Depth::Folder);

} // namespace Files
