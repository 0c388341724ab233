#pragma once

struct EquipData;
struct ShopSkinData;
struct SongData;

/// What a song, a ball, a set of blocks or an ornament asks for. What asks for nothing is the player's from the start.
///
///     const Way way = WayTo(TermsOf(ball), {.level = PlayerAccount::level});
struct Terms {
    int price = 0;          ///< diamonds
    int level = 0;          ///< of the player
    int crowns = 0;         ///< beside the level
    int snowflakes = 0;     ///< bring it while the festival lasts; meanwhile it has no price
    int videos = 0;         ///< as many make it the player's
    bool isLent = false;    ///< by each video: a song for one run, all else for
    int minutes = 0;        ///< so many minutes
    bool isNobodys = false; ///< there is no way to it

    bool isBroughtByLevel() const { return level > 0 && crowns == 0; }
};

/// What the player has of all that.
struct PlayerNow {
    int level = 0, crowns = 0, snowflakes = 0;
    bool isFestival = false;

    bool HasEarned(const Terms& terms) const;
};

/// The one way in which the player can have something now, or what is still to be done with it.
enum class Way {
    None,
    Unknown, ///< it has to be found first
    InUse,
    Improve,
    Use,
    Buy,
    Watch, ///< videos make it the player's
    Festival,
    Borrow, ///< a video lends it
    BuyOrBorrow,
    Take, ///< it is earned
    Wait, ///< for a level, or for crowns
};
/// To something that the player does not have.
Way WayTo(const Terms& terms, const PlayerNow& player);

Terms TermsOf(const SongData& song);
/// Below a result a video brings whatever is locked: for good, or for one run.
Terms TermsBelowResult(const SongData& song, bool isFestival);
Terms TermsOf(const EquipData& thing);
Terms TermsOf(const ShopSkinData& ornament);
