#pragma once
#include <string>
#include <string_view>

/// Saves the player's settings, counters and progress. Keys are hashed and values are encrypted. If you know the key in
/// advance, declare the value as STORED instead (core/Values.h).
namespace PrefsStore {

std::string GetString(std::string_view key, std::string_view defaultValue);
int GetInt(std::string_view key, int defaultValue);       ///< returns 0 if the value isn't a whole number
float GetFloat(std::string_view key, float defaultValue); ///< returns 0 if the value isn't a number

void SetString(std::string_view key, std::string_view value);
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);

bool HasKey(std::string_view key);
void DeleteKey(std::string_view key);
void DeleteAll(); ///< also deletes values that were saved with `Store` directly
void Save();      ///< saves all changes now, and waits until they are on the disk

std::string HashKey(std::string_view key); ///< returns the key as it is in the file

} // namespace PrefsStore
