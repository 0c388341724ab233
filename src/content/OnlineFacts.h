#pragma once
#include "core/Values.h"

/// What only the web knows. Each is asked for once, at the start and beside it, where the configuration names an
/// address (core/Switches.h). No answer, or a strange one, changes nothing.
namespace OnlineFacts {

STORED(std::string, country, "CountryCodeByIp", "");   ///< two capitals: chooses the songs of the next start
STORED(std::string, city, "CountryCodeByIp_city", ""); ///< in a few countries it has a say in that

/// A version of the game that can be had, newer than this one; empty when there is none, or when the player knows of
/// it.
std::string NewVersion();
STORED(std::string, knownVersion, "latestVersion", ""); ///< the last one that he was told of

void Ask();

} // namespace OnlineFacts
