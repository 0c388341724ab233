#pragma once
#include "content/SongOffer.h"
#include "engine/base/Living.h"

/// Starts songs, and unlocks them first if necessary.
///
///     SongStarter::Play(*this, song, OfferOf(song));
namespace SongStarter {

/// Starts the song. If it is locked, shows a video that unlocks or lends it, its price, or what else the player needs.
void Play(const Living& asker, SongData& song, const SongOffer& offer, SongData::Mode mode = SongData::Normal);

/// Pays the price and starts the song. Shows how to get more diamonds if the player has too few.
void Buy(SongData& song, int price);

/// Shows a video, then starts the song. Depending on the offer, the video unlocks the song or lends it for one run.
void WatchVideo(const Living& asker, SongData& song, const SongOffer& offer, SongData::Mode mode = SongData::Normal);

} // namespace SongStarter
