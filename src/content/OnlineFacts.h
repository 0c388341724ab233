#pragma once
#include "core/Values.h"

/// Facts that the game can only find out online. It asks for them in the background at each start, if the switches have
/// the addresses (core/Switches.h). Missing or invalid answers change nothing.
namespace OnlineFacts {

STORED(std::string, country, "CountryCodeByIp", ""); ///< two capital letters; selects the song table at the next start
STORED(std::string, city, "CountryCodeByIp_city", ""); ///< in Canada, the songs also depend on the city

/// Returns a newer version of the game, or an empty text if there is none or the player already knows about it.
std::string NewVersion();
STORED(std::string, knownVersion, "latestVersion", ""); ///< the latest version that the player was told about

void Ask();

} // namespace OnlineFacts
