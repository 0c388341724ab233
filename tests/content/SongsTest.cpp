#include "content/Songs.h"

#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "support/StartedGame.h"

namespace {

class SongChoice : public StartedGame {
protected:
    SongChoice() {
        Start([] { Tutorial::Skip(); });
    }
    static SongData& Song(int id) { return *SongTable::Instance().GetSongBySongId(id); }
};

TEST_F(SongChoice, TheNextSongIsTheNextThatIsOpen) {
    EXPECT_EQ(&Song(1007), Songs::NextOpen(&Song(1001)));
    EXPECT_EQ(&Song(1001), Songs::NextOpen(&Song(1007))) << "all others are locked, so the row begins again";
    PlayerAccount::Level = 3;
    EXPECT_EQ(&Song(1002), Songs::NextOpen(&Song(1007))) << "opened by the player's level";
    PlayerAccount::Level = 1;
    EXPECT_TRUE(Song(1002).IsUnLock());
    EXPECT_FALSE(Song(1003).IsUnLock());
    Song(1006).SetUnLock();
    EXPECT_EQ(&Song(1006), Songs::NextOpen(&Song(1002)));
}

TEST_F(SongChoice, OfSeveralSongsThatLevelsHaveBroughtTheNewestIsShownOnce) {
    EXPECT_EQ(nullptr, Songs::NewByLevel());
    Song(1003).SetUnLock();
    EXPECT_EQ(nullptr, Songs::NewByLevel()) << "a gift";
    PlayerAccount::Level = 5;
    EXPECT_EQ(&Song(1003), Songs::NewByLevel());
    EXPECT_TRUE(Songs::IsNew(Song(1003)));
    Songs::LookAtNew();
    EXPECT_EQ(nullptr, Songs::NewByLevel());
    PlayerAccount::Level = 7;
    Song(1008).PlayGameNum() = 1;
    EXPECT_EQ(nullptr, Songs::NewByLevel()) << "he plays it already";
    EXPECT_FALSE(Songs::IsNew(Song(1001)) || Songs::IsNew(Song(1008)) || Songs::IsNew(Song(1012)));
}

TEST_F(SongChoice, ASongIsAffordableFromOneDiamondMoreThanItCosts) {
    const int cheapest = Song(1004).GetUnlockNum(0);
    PlayerAccount::Gem = cheapest;
    EXPECT_EQ(0, std::ranges::count(Songs::Affordable(), &Song(1004)));
    PlayerAccount::Gem = cheapest + 1;
    EXPECT_EQ(1, std::ranges::count(Songs::Affordable(), &Song(1004)));
}

TEST_F(SongChoice, HomePlaysTheLastSongThatIsStillThere) {
    EXPECT_EQ(1007, Songs::OfHome());
    for (auto [played, heard] : {std::pair(1003, 1003), std::pair(-5, 1007), std::pair(77, 1007)}) {
        Songs::lastPlayed = played;
        EXPECT_EQ(heard, Songs::OfHome());
    }
}

} // namespace
