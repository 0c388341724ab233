#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

/// The player's saved values: numbers and texts by key.
///
/// Values are read and set in memory. About once a second, the changes are saved in the background, always as they were
/// at the end of a frame. So values that change together are saved together. There are two copies of the file: if one
/// is damaged or gone, the other replaces it. While the disk is full, values stay in memory.
namespace Store {

/// Reads everything that was saved. Damaged files are kept under another name. Without `saves`, changes stay in memory
/// and the files are left alone.
void Open(std::filesystem::path file, bool saves = true);
const std::filesystem::path& File();

/// Removes values that the caller can't read. The old file is kept under another name.
void DropUnreadable(const std::vector<std::string>& keys);

bool HasLostValues(); ///< true if saved values could not be read
bool CannotSave();    ///< true while changes can't be written

int Get(std::string_view key, int fallback);
float Get(std::string_view key, float fallback);
std::string Get(std::string_view key, std::string_view fallback);
const std::string* Find(std::string_view key); ///< nullptr if missing; valid until the next write

void Set(std::string_view key, int value);
void Set(std::string_view key, float value);
void Set(std::string_view key, std::string_view value);

bool Has(std::string_view key);
std::vector<std::string> Keys(std::string_view prefix = {}); ///< sorted
void Remove(std::string_view key);
void Clear();

/// Returns a number that changes with every write. Compare it to see whether a cached value is out of date.
unsigned Edition();

/// Starts to save the changes in the background, at most once a second. Called at the end of a frame.
void Commit();

/// Saves all changes and waits until they are on the disk. Called after rewards and purchases, and when the game goes
/// to the background or quits. Returns false if saving failed.
bool Flush();

/// Saves all changes one last time. Later changes stay in memory.
void StopSaving();

} // namespace Store
