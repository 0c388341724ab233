#pragma once
#include "data/SongTable.h"
#include "data/Terms.h"

/// How the player can play a song, and what it takes.
struct SongOffer {
    Way way = Way::Use;
    Terms terms = {};
    bool isFreeToday = false; ///< free until midnight

    bool isOpen() const { return way == Way::Use; }
    bool costsDiamonds() const { return way == Way::Buy || way == Way::BuyOrBorrow; }
};

/// Returns the offer for a song. In the list below a result (`isBelowResult`), players can get any locked song for a
/// video.
SongOffer OfferOf(const SongData& song, bool isBelowResult = false);

/// Returns what is missing, in the player's language, or an empty text for open songs.
std::string MissingFor(const SongOffer& offer);
