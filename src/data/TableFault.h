#pragma once
#include <string>
#include <string_view>

/// Returns why a newer text can't replace the game's own table, or an empty text if it can. The newer text needs a row
/// with a key. The key column is the first one of the game's own table.
std::string TableFault(std::string_view newer, std::string_view own);
