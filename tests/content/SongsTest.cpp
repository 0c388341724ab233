#include "content/Songs.h"

#include "core/Tutorial.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "support/StartedGame.h"

namespace {

/// Notes which windows are opened.
struct NotingKeeper final : Windows::Keeper {
    explicit NotingKeeper(std::string& notes) : notes(notes) {}
    bool Open(std::string_view name, const std::any&) override {
        notes += std::string(name) + " ";
        return true;
    }
    void Close(std::string_view) override {}
    void CloseAll(std::initializer_list<std::string_view>) override {}
    std::string& notes;
};

class SongChoice : public StartedGame {
protected:
    SongChoice() {
        Start([] { Tutorial::Skip(); });
        Windows::Use(std::make_unique<NotingKeeper>(opened));
    }
    static SongData& Song(int id) { return *SongTable::Instance().GetSongBySongId(id); }
    std::string opened;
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

TEST_F(SongChoice, ALevelOpensItsSongAndDiamondsOfferTheirs) {
    EXPECT_FALSE(Songs::ShowLevelUp(900)) << "a price is no level";
    EXPECT_TRUE(Songs::ShowLevelUp(2));
    EXPECT_TRUE(Song(1002).IsUnLock());
    const int cheapest = Song(1004).GetUnlockNum(0);
    PlayerAccount::Gem = cheapest;
    EXPECT_FALSE(Songs::ShowGoldFillPop());
    PlayerAccount::Gem = cheapest + 1;
    EXPECT_TRUE(Songs::ShowGoldFillPop());
    EXPECT_EQ("LevelUpWnd GoldFillPopWnd ", opened);
}

TEST_F(SongChoice, HomePlaysTheLastSongThatIsStillThere) {
    EXPECT_EQ(1007, Songs::OfHome());
    for (auto [played, heard] : {std::pair(1003, 1003), std::pair(-5, 1007), std::pair(77, 1007)}) {
        Songs::lastPlayed = played;
        EXPECT_EQ(heard, Songs::OfHome());
    }
}

} // namespace
