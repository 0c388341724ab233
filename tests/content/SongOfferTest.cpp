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
    using Kind = SongUnlockType;
    Start([] { Tutorial::Skip(); });
    Calendar::Set(Calendar::At(2027, 5, 1)); // no festival
    const struct {
        Kind kind;
        SongOffer::Way atHome;
        int price;
        SongOffer::Way afterRun;
    } cases[] = {{Kind::Always, Play, 0, Play},        {Kind::OPEN, Wait, 0, Trial},
                 {Kind::DIAMOND, Diamonds, 90, Video}, {Kind::Activity, Diamonds, 90, Video},
                 {Kind::ADUnlock, Video, 0, Video},    {Kind::Try, Trial, 90, Trial},
                 {Kind::Gold, Diamonds, 90, Trial},    {Kind::Crowns, Wait, 0, Trial}};
    for (auto& [kind, atHome, price, afterRun] : cases) {
        SongData song;
        song.SongId = 7000 + int(kind);
        song.UnlockType = kind;
        song.UnlockNum = "90|9";
        const SongOffer offer = OfferOf(song);
        EXPECT_EQ(atHome, offer.way) << int(kind);
        EXPECT_EQ(price, offer.price) << int(kind);
        EXPECT_EQ(afterRun, OfferOf(song, true).way) << int(kind);
        EXPECT_EQ(0, OfferOf(song, true).price) << int(kind);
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
