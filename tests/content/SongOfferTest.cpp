#include "content/SongOffer.h"

#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "support/StartedGame.h"

namespace {

class Offers : public StartedGame {
protected:
    static SongData& Song(int id) { return *SongTable::Instance().GetSongBySongId(id); }
};

TEST_F(Offers, EveryKindOfSongHasItsWay) {
    using enum SongOffer::Way;
    Start([] { Tutorial::Skip(); });
    Calendar::Set(Calendar::At(2027, 5, 1));
    const struct {
        int song;
        SongOffer::Way atHome;
        int price;
        SongOffer::Way afterRun;
    } cases[] = {
        {1007, Play, 0, Play},         {1003, Wait, 0, Trial},  {1004, Diamonds, 1200, Video},
        {1005, Diamonds, 1800, Video}, {1006, Video, 0, Video}, {1009, Trial, 2700, Trial},
        {1010, Diamonds, 3900, Trial}, {1012, Wait, 0, Trial},
    };
    for (auto& [id, atHome, price, afterRun] : cases) {
        const SongOffer offer = OfferOf(Song(id));
        EXPECT_EQ(atHome, offer.way) << id;
        EXPECT_EQ(price, offer.price) << id;
        EXPECT_EQ(afterRun, OfferOf(Song(id), true).way) << id;
        EXPECT_EQ(0, OfferOf(Song(id), true).price) << id;
    }
}

TEST_F(Offers, CrownsAndSnowflakesOpenSongsAndAreNotSpent) {
    Start([] { Tutorial::Skip(); });
    PlayerAccount::Level = 17;
    for (int id : {1001, 1002, 1007}) Song(id).CrownNum() = 3;
    EXPECT_EQ(SongOffer::Play, OfferOf(Song(1012)).way);

    Calendar::Set(Calendar::At(2026, 12, 10));
    const int needed = Song(1005).EventUnlockNum;
    PlayerAccount::Snowflakes = needed - 1;
    EXPECT_EQ(SongOffer::Snow, OfferOf(Song(1005)).way);
    PlayerAccount::Snowflakes = needed;
    EXPECT_EQ(SongOffer::Play, OfferOf(Song(1005)).way);
    EXPECT_EQ(needed, PlayerAccount::Snowflakes);
}

} // namespace
