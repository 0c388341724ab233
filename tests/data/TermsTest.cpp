/*
 * Tests the rules that turn a song, ball, block set or ornament into the way a player can get it.
 * The helpers build an item and convert it to Terms, and WayTo then combines these with the
 * player's level, crowns and snowflakes. The same terms are checked with and without the festival,
 * since it changes the answer for some items.
 */
#include "data/Terms.h"

#include "data/ShopTable.h"
#include "data/SongTable.h"
#include "data/WeaponTable.h"
#include "support/StartedGame.h"

namespace {

struct ItemTerms : StartedGame {
    static SongData Song(SongUnlockType kind, const char* number = "", int snowflakes = 0) {
        SongData song;
        song.UnlockType = kind;
        song.UnlockNum = number;
        song.EventUnlockNum = snowflakes;
        return song;
    }
    // The item ends with this call, so the returned Terms must hold its own copy of whatever it
    // needs. The ID matters because festival gifts are recognised by it.
    static Terms Item(EquipUnlockKind kind, const char* number = "", int id = 4002) {
        EquipData item;
        item.Id = id;
        item.UnlockType = kind;
        item.UnlockNum = number;
        return TermsOf(item);
    }
    static Terms Ornament(int canTry) {
        ShopSkinData ornament;
        ornament.cost = 90;
        ornament.canTry = canTry;
        return TermsOf(ornament);
    }
};

TEST_F(ItemTerms, DecideHowPlayersGetAnItem) {
    Start();
    // The cases sit right at these numbers. Level 16 is enough where 16 is asked for and 17 isn't,
    // and the same goes for 9 and 10 crowns and for 60 and 61 snowflakes.
    const PlayerNow player{.level = 16, .crowns = 9, .snowflakes = 60};
    PlayerNow festivalPlayer = player; // the same player during the festival
    festivalPlayer.isFestival = true;
    constexpr int cat = 4035, lamps = 5005; // only the first one is a festival gift
    using Kind = SongUnlockType;
    using enum EquipUnlockKind;
    // Crown songs hold two numbers, the level first: "16|9" needs level 16 and 9 crowns, and
    // failing either one means waiting. A snowflake song costs 90 diamonds outside the festival.
    // During it, 60 snowflakes are enough to take it, while 61 send the player to the festival.
    const struct {
        const char* what;
        Terms terms;
        Way usual, inFestival;
    } cases[] = {{"song: nothing", TermsOf(Song(Kind::Always)), Way::Take, Way::Take},
                 {"song: level", TermsOf(Song(Kind::OPEN, "16")), Way::Take, Way::Take},
                 {"song: next level", TermsOf(Song(Kind::OPEN, "17")), Way::Wait, Way::Wait},
                 {"song: diamonds", TermsOf(Song(Kind::DIAMOND, "90")), Way::Buy, Way::Buy},
                 {"song: also diamonds", TermsOf(Song(Kind::Gold, "90")), Way::Buy, Way::Buy},
                 {"song: diamonds or a run", TermsOf(Song(Kind::Try, "90")), Way::BuyOrBorrow, Way::BuyOrBorrow},
                 {"song: snowflakes", TermsOf(Song(Kind::Activity, "90", 60)), Way::Buy, Way::Take},
                 {"song: more snowflakes", TermsOf(Song(Kind::Activity, "90", 61)), Way::Buy, Way::Festival},
                 {"song: crowns", TermsOf(Song(Kind::Crowns, "16|9")), Way::Take, Way::Take},
                 {"song: more crowns", TermsOf(Song(Kind::Crowns, "16|10")), Way::Wait, Way::Wait},
                 {"song: crowns and the next level", TermsOf(Song(Kind::Crowns, "17|9")), Way::Wait, Way::Wait},
                 {"song: a video", TermsOf(Song(Kind::ADUnlock, "1")), Way::Watch, Way::Watch},
                 {"item: nothing", Item(Free), Way::Take, Way::Take},
                 {"item: diamonds", Item(Diamonds, "90"), Way::Buy, Way::Buy},
                 {"item: a video", Item(RewardedAd, "1"), Way::Watch, Way::Watch},
                 {"item: never", Item(Vip, "1"), Way::None, Way::None},
                 {"ball: festival", Item(Christmas, "90", cat), Way::Buy, Way::Festival},
                 {"blocks: festival", Item(Christmas, "90", lamps), Way::Buy, Way::Buy},
                 {"item: videos", Item(AdTrial, "3"), Way::Borrow, Way::Borrow},
                 {"item: diamonds or videos", Item(DiamondsOrAdTrial, "90|5"), Way::BuyOrBorrow, Way::BuyOrBorrow},
                 {"item: level", Item(Level, "16"), Way::Take, Way::Take},
                 {"item: next level", Item(Level, "17"), Way::Wait, Way::Wait},
                 {"ornament: diamonds", Ornament(0), Way::Buy, Way::Buy},
                 {"ornament: diamonds or a loan", Ornament(1), Way::BuyOrBorrow, Way::BuyOrBorrow}};
    for (auto& one : cases) {
        EXPECT_EQ(one.usual, WayTo(one.terms, player)) << one.what;
        EXPECT_EQ(one.inFestival, WayTo(one.terms, festivalPlayer)) << one.what;
    }
}

TEST_F(ItemTerms, LetAVideoUnlockOrLendSongsOnTheResultPage) {
    using enum SongUnlockType;
    // The same number text serves all kinds, since the price plays no part here: the page offers a
    // video in any case.
    for (auto kind : {OPEN, DIAMOND, Try, Activity, Crowns, Gold, ADUnlock})
        for (const bool isFestival : {false, true}) {
            // Here a video unlocks the song for good, otherwise it lends it. Gold is lent although
            // it is bought with diamonds like DIAMOND, so the two kinds can't be merged. A
            // snowflake song is lent during the festival, when it can be earned.
            const bool isPermanent = kind == DIAMOND || kind == ADUnlock || (kind == Activity && !isFestival);
            const Terms terms = TermsBelowResult(Song(kind, "90|9", 60), isFestival);
            EXPECT_EQ(isPermanent ? Way::Watch : Way::Borrow, WayTo(terms, {.isFestival = isFestival})) << int(kind);
        }
}

} // namespace
