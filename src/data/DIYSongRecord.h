#pragma once
#include <string>
#include <string_view>

namespace GameFlowManager {
/// Below 0, which tells the player's own songs from those of the game.
int GetDIYSongId(std::string_view name);
} // namespace GameFlowManager

/// A song that the player has brought along.
struct DIYSongRecord {
    std::string songName;
    int songId = 0;
    std::string audioPath;
    std::string noteName; ///< its chart
    int speed = 0;
    int type = 0;
    std::string videoId;

    void GetFromPrefs(std::string_view name);
    void WriteToPrefs() const;
};
