#pragma once
#include "engine/base/Maths.h"

#include <optional>
#include <string>
#include <vector>

/// What the command line asks for. Players need none of it; `./play --help` lists it.
struct Options {
    struct Shot {
        std::string file;
        double at = 1; ///< seconds after the start
    };
    std::optional<int> song, world, ball, blocks, ornament;
    std::string ownSong; ///< a file
    std::string side;    ///< a side road
    std::string window;
    std::string data;
    std::string language;
    std::vector<Shot> shots;
    std::string film; ///< a folder
    ivec2 size{720, 1280};
    bool hasSize = false; ///< else a player's window is as he left it
    double seconds = 0;   ///< ends after these; 0: when the player wants
    bool headless = false;
    bool autopilot = false;
    bool hard = false;
    bool endless = false;
    bool stats = false;
    bool plain = false;
    bool dev = false;
    bool fromMenu = false; ///< started by the entry in the desktop's menu
    std::string answer;    ///< to a question: nobody wants to play

    /// It is no part of the player's own game: it begins anew each time, in saves that nobody keeps, unless `data` says
    /// where.
    bool OnlyLooks() const { return headless || plain || PlaysAtOnce() || !window.empty() || !language.empty(); }

    bool TakesPictures() const { return !shots.empty() || !film.empty(); }

    /// Whether a level is wanted at once, instead of the game's beginning.
    bool PlaysAtOnce() const {
        return song || !side.empty() || !ownSong.empty() || world || ball || blocks || ornament || hard || endless ||
               autopilot;
    }

    /// Nothing, with a line that says why, for a word that it does not know.
    static std::optional<Options> Read(int count, char** words);
};
