#pragma once
#include <string>
#include <string_view>

/// Remembers how often the player has opened each window, and when they last did.
namespace WindowHistory {

int TimesOpened(std::string_view window);
std::string LastOpened(std::string_view window);

/// Counts an opening. Returns true for the very first one.
bool CountOpening(std::string_view window);

} // namespace WindowHistory
