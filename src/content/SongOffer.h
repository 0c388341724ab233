#pragma once
#include "data/SongTable.h"
#include "data/Terms.h"

/// The way to a song, and what it asks for.
struct SongOffer {
    Way way = Way::Use;
    Terms terms = {};
    bool isFreeToday = false; ///< until midnight it asks for nothing

    bool isOpen() const { return way == Way::Use; }
    bool costs() const { return way == Way::Buy || way == Way::BuyOrBorrow; }
};

/// Behind a level every locked song can be had for a video.
SongOffer OfferOf(const SongData& song, bool afterLevel = false);

/// What is missing, in the player's language; empty for an open song.
std::string MissingFor(const SongOffer& offer);
