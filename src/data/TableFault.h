#pragma once
#include <string>
#include <string_view>

/// Why a newer text can't take the place of the game's own table: it has no rows, or nobody would find them, for the
/// column that comes first in the own one is missing or empty. Nothing when it can.
std::string TableFault(std::string_view newer, std::string_view own);
