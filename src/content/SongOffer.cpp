/*
 * Works out how a locked song can be opened now, and puts that into words. An unlocked song or one
 * that is free today ends the search early; otherwise the terms and the festival decide. The text
 * follows from `way`, and its numbers come from the same terms, so both must stay together in the
 * offer.
 */
#include "content/SongOffer.h"

#include "content/DailySongs.h"
#include "content/Festival.h"
#include "content/Localize.h"
#include "data/PlayerAccount.h"

SongOffer OfferOf(const SongData& song, bool isBelowResult) {
    // The default `way` is `Use`, so an empty offer means that the song is open.
    if (song.IsUnlocked()) return {};
    if (DailySongs::IsFree(song.SongId)) return {.isFreeToday = true};
    // no level or crowns, because songs that the player has earned are already unlocked
    const PlayerNow player{.isFestival = Festival::IsOn()};
    const Terms terms = isBelowResult ? TermsBelowResult(song, player.isFestival) : TermsOf(song);
    return {WayTo(terms, player), terms};
}

std::string MissingFor(const SongOffer& offer) {
    const Terms& terms = offer.terms;
    switch (offer.way) {
    case Way::Watch: return Localize::Text("song_video_opens");
    case Way::Borrow:
    case Way::BuyOrBorrow: return Localize::Text("song_video_lends");
    case Way::Buy:
        // With a price of 300 and 120 diamonds, the text names the missing 180. Exactly 300
        // diamonds are enough.
        return PlayerAccount::diamonds >= terms.price
                   ? Localize::Text("song_diamonds_open")
                   : Localize::Text("song_diamonds_missing", terms.price - PlayerAccount::diamonds);
    case Way::Wait:
        return terms.crowns > 0 ? Localize::Text("song_crowns_needed", terms.level, terms.crowns)
                                : Localize::Text("song_level_needed", terms.level);
    case Way::Festival: return Localize::Text("song_snowflakes_needed", terms.snowflakes);
    default: return {};
    }
}
