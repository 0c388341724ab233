#pragma once
#include <string>
#include <string_view>

/// The player's saved settings, counters and progress, kept from curious eyes: keys are saved as digests, values
/// enciphered. A value with a name of its own is declared as STORED instead (core/Values.h).
namespace PrefsStore {

std::string GetString(std::string_view key, std::string_view defaultValue);
int GetInt(std::string_view key, int defaultValue);       ///< 0 when a text is stored there
float GetFloat(std::string_view key, float defaultValue); ///< 0 when a text is stored there

void SetString(std::string_view key, std::string_view value);
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);

bool HasKey(std::string_view key);
void DeleteKey(std::string_view key);
void DeleteAll(); ///< everything the player has saved, also past this wrapper
void Save();      ///< now, and waits for it

std::string HashKey(std::string_view key); ///< the key in the store

} // namespace PrefsStore
