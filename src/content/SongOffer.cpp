#include "content/SongOffer.h"

#include "content/DailySongs.h"
#include "content/Festival.h"
#include "content/Localize.h"
#include "content/Songs.h"
#include "data/PlayerAccount.h"

/// Levels open theirs by themselves; crowns and snowflakes are counted here. They are never spent.
static bool HasEarned(const SongData& song) {
    switch (song.UnlockType) {
    case SongUnlockType::Crowns:
        return PlayerAccount::Level >= song.GetUnlockNum(0) &&
               SongTable::Instance().GetCrownsNum() >= song.GetUnlockNum(1);
    case SongUnlockType::Activity: return Festival::IsOn() && PlayerAccount::Snowflakes >= song.EventUnlockNum;
    default: return false;
    }
}

SongOffer OfferOf(SongData& song, bool afterLevel) {
    using enum SongUnlockType;
    if (!song.IsUnLock() && HasEarned(song)) song.SetUnLock();
    if (Songs::IsOpen(song)) return {SongOffer::Play};
    if (DailySongs::IsFree(song.SongId)) return {SongOffer::FreeToday};

    const int price = song.GetUnlockNum(0);
    if (song.UnlockType == Activity && Festival::IsOn())
        return afterLevel ? SongOffer{SongOffer::Trial}
                          : SongOffer{.way = SongOffer::Snow, .snowflakes = song.EventUnlockNum};
    switch (song.UnlockType) {
    case ADUnlock: return {SongOffer::Video};
    case DIAMOND:
    case Activity: return afterLevel ? SongOffer{SongOffer::Video} : SongOffer{SongOffer::Diamonds, price};
    case Gold: return afterLevel ? SongOffer{SongOffer::Trial} : SongOffer{SongOffer::Diamonds, price};
    case Try: return {SongOffer::Trial, afterLevel ? 0 : price};
    default: return {afterLevel ? SongOffer::Trial : SongOffer::Wait};
    }
}

std::string MissingFor(const SongData& song, const SongOffer& offer) {
    switch (offer.way) {
    case SongOffer::Video: return Localize::Name("song_video_opens");
    case SongOffer::Trial: return Localize::Name("song_video_lends");
    case SongOffer::Diamonds:
        return PlayerAccount::Gem >= offer.price
                   ? Localize::Name("song_diamonds_open")
                   : Localize::Name("song_diamonds_missing", offer.price - PlayerAccount::Gem);
    case SongOffer::Wait:
        return song.UnlockType == SongUnlockType::Crowns
                   ? Localize::Name("song_crowns_needed", song.GetUnlockNum(0), song.GetUnlockNum(1))
                   : Localize::Name("song_level_needed", song.GetUnlockNum(0));
    case SongOffer::Snow: return Localize::Name("song_snowflakes_needed", offer.snowflakes);
    default: return {};
    }
}
