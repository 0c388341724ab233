#pragma once
#include "engine/base/Maths.h"

#include <optional>
#include <string>
#include <vector>

/// The command-line options. They are for developers; `./play --help` lists them.
struct Options {
    struct Shot {
        std::string file;
        double at = 1; ///< seconds after the start
    };
    std::optional<int> song, world, ball, blocks, ornament;
    std::string ownSong; ///< path of a sound file
    std::string side;    ///< name of a side road
    std::string window;  ///< name of a window to show with sample data
    std::string data;    ///< folder for the saves
    std::string language;
    std::vector<Shot> shots;
    std::string film; ///< folder for the film's screenshots and sound
    ivec2 size{720, 1280};
    bool hasSize = false; ///< `size` was given; otherwise the window opens as the player left it
    double seconds = 0;   ///< the game quits after this time; 0: no limit
    bool isHeadless = false;
    bool hasAutopilot = false;
    bool isHard = false;
    bool isEndless = false;
    bool printsStats = false;
    bool hasFewEffects = false;
    bool hasDeveloperKeys = false;
    bool isFromMenu = false; ///< started from the desktop's menu
    std::string output;      ///< text to print instead of starting the game

    /// True for test runs by developers. The game then starts fresh and keeps nothing, unless `data` names a folder.
    bool IsDeveloperRun() const {
        return isHeadless || hasFewEffects || StartsLevel() || !window.empty() || !language.empty();
    }

    bool TakesScreenshots() const { return !shots.empty() || !film.empty(); }

    /// True if the game should start with a level instead of the home screen.
    bool StartsLevel() const {
        return song || !side.empty() || !ownSong.empty() || world || ball || blocks || ornament || isHard ||
               isEndless || hasAutopilot;
    }

    /// Returns nullopt if an option is unknown or wrong, and logs why.
    static std::optional<Options> Read(int count, char** given);

    /// Returns false if the song, world or an item doesn't exist, and logs which. Call it when the game has loaded,
    /// because a content server may have newer tables.
    bool IdsExist() const;
};
