/*
 * Checks which way OfferOf names for a song as the player's level, crowns, snowflakes and the date
 * change, and that asking for offers has no side effects. The tests set PlayerAccount and the song
 * records directly and compare the answers before and after.
 */
#include "content/SongOffer.h"

#include "content/Songs.h"
#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "support/StartedGame.h"

namespace {

class Offers : public StartedGame {
protected:
    static SongData& Song(int id) { return *SongTable::Instance().FindListed(id); }
};

TEST_F(Offers, LevelsCrownsAndSnowflakesUnlockSongsForFree) {
    Start([] { Tutorial::Skip(); });
    // Three songs with 3 crowns each make 9 crowns, yet song 1012 still has to wait until the
    // level is high enough too.
    for (int id : {1001, 1002, 1007}) RecordOf(Song(id)).crowns = 3;
    EXPECT_EQ(Way::Wait, OfferOf(Song(1012)).way);
    PlayerAccount::level = 17;
    EXPECT_EQ(Way::Use, OfferOf(Song(1012)).way);

    // The date is set so that the festival offer doesn't depend on the day on which the test runs.
    Calendar::Set(Calendar::At(2026, 12, 10));
    const int needed = Song(1005).EventUnlockNum;
    // One snowflake too few gives Festival and exactly EventUnlockNum gives Use. The offer only
    // reports this, so the snowflakes are still there at the end.
    PlayerAccount::snowflakes = needed - 1;
    EXPECT_EQ(Way::Festival, OfferOf(Song(1005)).way);
    PlayerAccount::snowflakes = needed;
    EXPECT_EQ(Way::Use, OfferOf(Song(1005)).way);
    EXPECT_EQ(needed, PlayerAccount::snowflakes);
}

TEST_F(Offers, LookingAtAnOfferUnlocksNothing) {
    Start([] {
        Tutorial::Skip();
        PlayerAccount::level = 2;
    });
    Song(1013).SetUnlocked(false); // as if the new songs of this level hadn't been unlocked yet
    for (auto* song : SongTable::Instance().Listed()) {
        OfferOf(*song);
        OfferOf(*song, true);
        Songs::IsOpen(*song);
    }
    Songs::NextUnlocked(&Song(1007));
    Songs::NewFromLevel();
    EXPECT_FALSE(Song(1013).IsUnlocked());
    // Shows that the song was really due: the same state that the calls above left alone unlocks
    // it here.
    Songs::UnlockEarned();
    EXPECT_TRUE(Song(1013).IsUnlocked());
}

} // namespace
