#pragma once
#include "data/SongTable.h"

/// The way to a song, and what it asks for.
struct SongOffer {
    enum Way {
        Play,
        FreeToday,
        Video,    ///< opens it for good
        Diamonds, ///< `price` opens it
        Trial,    ///< a video lends it for one run; with a `price`, that opens it
        Wait,     ///< for the player's level, or for crowns
        Snow,     ///< so many `snowflakes` open it; until then a video lends it for one run
    };
    Way way = Play;
    int price = 0;
    int snowflakes = 0;

    bool isOpen() const { return way == Play || way == FreeToday; }
    bool lends() const { return way == Trial || way == Snow; }
};

/// A song whose conditions are met opens by this. Behind a level every locked song can be had for a video.
SongOffer OfferOf(SongData& song, bool afterLevel = false);

/// What is missing, in the player's language; empty for an open song.
std::string MissingFor(const SongData& song, const SongOffer& offer);
