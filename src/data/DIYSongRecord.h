#pragma once
#include <string>
#include <string_view>

/// One of the player's own songs.
struct DIYSongRecord {
    std::string songName;
    int songId = 0;
    std::string audioPath;
    std::string noteName; ///< name of its chart

    // saved, but not used yet
    int speed = 0;
    int type = 0;
    std::string videoId;

    /// Returns an id below 0. The game's own songs have ids above 0.
    static int IdOf(std::string_view name);

    void Load(std::string_view name);
    void Save() const;
};
