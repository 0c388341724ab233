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
    /// Returns true if only a video opens the song now.
    bool needsVideo() const { return way == Way::Watch || way == Way::Borrow || way == Way::Festival; }
};

/// Returns the offer for a song. In the list below a result (`isBelowResult`), players can get any locked song by
/// watching a video.
SongOffer OfferOf(const SongData& song, bool isBelowResult = false);

/// Returns a text that tells the player how to unlock the song, or an empty text if it is open.
std::string MissingFor(const SongOffer& offer);
