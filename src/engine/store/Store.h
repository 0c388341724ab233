#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

/// What the player keeps from one start to the next: numbers and texts by key.
///
/// Reading and writing happen in memory. The file follows by itself, at most a second later, and always holds the
/// values as they stood between two steps of the game. A copy follows beside it: each replaces the other when that is
/// damaged or gone. Where nothing can be written, values live in memory until there is room.
namespace Store {

/// Reads all that was saved. A damaged file is put aside. Who only looks saves nothing.
void Open(std::filesystem::path file, bool saves = true);
const std::filesystem::path& File();

/// These can no longer be read, by whoever saved them. They stay in the old file, which is put aside.
void LeaveBehind(const std::vector<std::string>& keys);

bool HasLost(); ///< something that was saved could not be read
bool Fails();   ///< what has changed cannot be written at present

int Get(std::string_view key, int missing);
float Get(std::string_view key, float missing);
std::string Get(std::string_view key, std::string_view missing);
const std::string* Find(std::string_view key); ///< good until the next write

void Set(std::string_view key, int value);
void Set(std::string_view key, float value);
void Set(std::string_view key, std::string_view value);

bool Has(std::string_view key);
std::vector<std::string> Keys(std::string_view beginning = {}); ///< in the order of their letters
void Remove(std::string_view key);
void Clear();

/// Another number after every change, for who keeps copies.
unsigned Edition();

/// Between two steps of the game: hands what has changed to the writer, at most once a second.
void Commit();

/// Saves everything now and waits for it: on pause, at a level's end, before quitting. False when it failed.
bool Flush();

/// What there is now is saved, nothing that comes after it.
void StopSaving();

} // namespace Store
