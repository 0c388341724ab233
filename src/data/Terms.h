#pragma once

struct EquipData;
struct ShopSkinData;
struct SongData;

/// What players need to get a song, a ball, a block set or an ornament. Without any terms, they own it from the start.
///
///     const Way way = WayTo(TermsOf(ball), {.level = PlayerAccount::level});
struct Terms {
    int price = 0;              ///< diamonds
    int level = 0;              ///< player level
    int crowns = 0;             ///< needed in addition to the level
    int snowflakes = 0;         ///< needed during the festival, instead of the price
    int videos = 0;             ///< how many videos unlock it permanently
    bool canBorrow = false;     ///< a video lets players borrow it: a song for one run, anything else for `minutes`
    int minutes = 0;            ///< length of a loan
    bool isUnavailable = false; ///< players can't get it

    bool comesWithLevel() const { return level > 0 && crowns == 0; }
};

/// What the player has now.
struct PlayerNow {
    int level = 0, crowns = 0, snowflakes = 0;
    bool isFestival = false;

    bool HasEarned(const Terms& terms) const;
};

/// What the player can do next to get an item or, once they own it, to use it.
enum class Way {
    None,
    Unknown, ///< players have to find it on the road first
    InUse,
    Improve, ///< raise the level of its buff
    Use,
    Buy,
    Watch,    ///< unlock it permanently by watching videos
    Festival, ///< collect snowflakes
    Borrow,   ///< watch a video to use it for a limited time
    BuyOrBorrow,
    Take, ///< players have earned it and pay nothing
    Wait, ///< reach a higher player level, or win more crowns
};
/// Returns how the player can get an item that they don't own yet.
Way WayTo(const Terms& terms, const PlayerNow& player);

Terms TermsOf(const SongData& song);
/// Returns the terms for the list below a result. There, a video unlocks any song, either permanently or for one run.
Terms TermsBelowResult(const SongData& song, bool isFestival);
Terms TermsOf(const EquipData& item);
Terms TermsOf(const ShopSkinData& ornament);
