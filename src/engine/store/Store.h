#pragma once
#include <filesystem>
#include <string>
#include <string_view>

/// What the player keeps from one start to the next: numbers and texts by key.
///
/// Reading and writing happen in memory. The file follows by itself, at most a second later, and always holds the
/// values as they stood between two steps of the game.
namespace Store {

/// Reads all that was saved. Until then, or where no file can be written, values live in memory alone. A damaged file
/// is put aside, and what can still be read in it goes on.
void Open(const std::filesystem::path& file);
const std::filesystem::path& File(); ///< empty while values live in memory alone

int Get(std::string_view key, int missing);
float Get(std::string_view key, float missing);
std::string Get(std::string_view key, std::string_view missing);
const std::string* Find(std::string_view key); ///< good until the next write

void Set(std::string_view key, int value);
void Set(std::string_view key, float value);
void Set(std::string_view key, std::string_view value);

bool Has(std::string_view key);
void Remove(std::string_view key);
void Clear();

/// Another number after every change, for who keeps copies.
unsigned Edition();

/// Between two steps of the game: hands what has changed to the writer, at most once a second.
void Commit();

/// Saves everything now and waits for it: on pause, at a level's end, before quitting. False when it failed.
bool Flush();

} // namespace Store
