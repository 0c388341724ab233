#pragma once
#include <string>
#include <string_view>

/// How often a window has been opened since the game was installed, and when the last time was.
namespace WindowHistory {

int OpenNum(std::string_view window);
std::string OpenTime(std::string_view window);

/// It opens now. True for the first time of all.
bool Count(std::string_view window);

} // namespace WindowHistory
