#pragma once
#include "engine/base/Maths.h"

#include <optional>
#include <string>
#include <vector>

/// What the command line asks for. Players need none of it.
///
///     ./play --song 1007 --autopilot --stats            a song played by itself, figures at the end
///     ./play --song 1007 --hard                         its hard chart; or --endless
///     ./play --song FILE                                a song of your own
///     ./play --headless --seconds 30 --shot a.png@12    no screen, no sound device, picture at 12 s
///     ./play --headless --seconds 60 --film DIR         a picture every 50 ms, half as large as the screen
///     ./play --window PrepareWnd --shot prepare.png     one window with sample data
///     ./play --data DIR --size 720x1600 --dev           own save folder, other screen, developer keys
///     ./play --world 2026 --ball 4027                   another world and ball than the level would take
///     ./play --blocks 5004 --ornament 8962              other blocks, and something that the ball wears
///     ./play --song 1007 --plain                        without rich effects, as in the settings
///     ./play --language Arabic                          another language than the player's
struct Options {
    struct Shot {
        std::string file;
        double at = 1; ///< seconds after the start
    };
    std::optional<int> song, world, ball, blocks, ornament;
    std::string ownSong; ///< a file
    std::string window;
    std::string data;
    std::string language;
    std::vector<Shot> shots;
    std::string film; ///< a folder
    ivec2 size{720, 1280};
    double seconds = 0; ///< ends after these; 0: when the player wants
    bool headless = false;
    bool autopilot = false;
    bool hard = false;
    bool endless = false;
    bool stats = false;
    bool plain = false;
    bool dev = false;

    bool TakesPictures() const { return !shots.empty() || !film.empty(); }

    /// Whether a level is wanted at once, instead of the game's beginning.
    bool PlaysAtOnce() const {
        return song || !ownSong.empty() || world || ball || blocks || ornament || hard || endless || autopilot;
    }

    /// Nothing, with a line that says why, for a word that it does not know.
    static std::optional<Options> Read(int count, char** words);
};
