#pragma once
#include <string>
#include <string_view>

/// A song that the player has brought along.
struct DIYSongRecord {
    std::string songName;
    int songId = 0;
    std::string audioPath;
    std::string noteName; ///< its chart
    int speed = 0;
    int type = 0;
    std::string videoId;

    /// Below 0, which tells the player's own songs from those of the game.
    static int IdOf(std::string_view name);

    void GetFromPrefs(std::string_view name);
    void WriteToPrefs() const;
};
