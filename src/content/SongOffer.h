#pragma once
#include "data/SongTable.h"

/// The way to a song, and what it asks for.
struct SongOffer {
    enum Way {
        Play,
        FreeToday,
        Video,    ///< opens it for good
        Trial,    ///< a video for one run
        Diamonds, ///< `price`
        Wait,     ///< for the player's level, or for crowns
    };
    Way way = Play;
    int price = 0;

    bool isOpen() const { return way == Play || way == FreeToday; }
};

/// A song whose conditions are met opens by this. Behind a level every locked song can be had for a video.
SongOffer OfferOf(SongData& song, bool afterLevel = false);

/// What is missing, in the player's language; empty for an open song.
std::string MissingFor(const SongData& song, const SongOffer& offer);
