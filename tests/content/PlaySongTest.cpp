/*
 * Checks which song follows another, which windows a new level or enough diamonds open, and which
 * song is heard at home. The fixture starts a game past its tutorial and replaces the window
 * keeper, so opening a window only leaves its name in a string.
 */
#include "content/PlaySong.h"

#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "support/StartedGame.h"

namespace {

using namespace GameFlowManager;

/// Notes which windows are opened.
struct NotingKeeper final : Windows::Keeper {
    explicit NotingKeeper(std::string& notes) : notes(notes) {}
    // Reports success without creating a window. Each name is followed by a space, so the notes
    // also show the order of opening.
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
        Start([] { GameContext::NeedTutorial = 0; });
        // Comes after Start, so the notes begin empty of anything that the start itself opens.
        Windows::Use(std::make_unique<NotingKeeper>(opened));
    }
    static SongData& Song(int id) { return *SongTable::Instance().GetSongBySongId(id); }
    std::string opened;
};

TEST_F(SongChoice, TheNextSongIsTheNextThatIsOpen) {
    EXPECT_EQ(&Song(1007), GetNextUnlockMusic(&Song(1001)));
    EXPECT_EQ(&Song(1001), GetNextUnlockMusic(&Song(1007))) << "all others are locked, so the row begins again";
    PlayerAccount::Level = 3;
    // The row doesn't follow the ids: from 1007 the search meets 1002 before it returns to 1001.
    EXPECT_EQ(&Song(1002), GetNextUnlockMusic(&Song(1007))) << "opened by the player's level";
    PlayerAccount::Level = 1;
    // Song 1002 stays open after the level has dropped again, while 1003, which was never reached,
    // is still locked.
    EXPECT_TRUE(Song(1002).IsUnLock());
    EXPECT_FALSE(Song(1003).IsUnLock());
    Song(1006).SetUnLock();
    EXPECT_EQ(&Song(1006), GetNextUnlockMusic(&Song(1002)));
}

TEST_F(SongChoice, ALevelOpensItsSongAndDiamondsOfferTheirs) {
    EXPECT_FALSE(ShowLevelUp(900)) << "a price is no level";
    EXPECT_TRUE(ShowLevelUp(2));
    EXPECT_TRUE(Song(1002).IsUnLock());
    const int cheapest = Song(1004).GetUnlockNum(0);
    // Having exactly the price isn't enough for the offer; it takes one diamond more.
    PlayerAccount::Gem = cheapest;
    EXPECT_FALSE(ShowGoldFillPop());
    PlayerAccount::Gem = cheapest + 1;
    EXPECT_TRUE(ShowGoldFillPop());
    // Only the two calls that returned true have opened a window.
    EXPECT_EQ("LevelUpWnd GoldFillPopWnd ", opened);
}

TEST_F(SongChoice, HomePlaysTheLastSongThatIsStillThere) {
    EXPECT_EQ(1007, GameContext::mBackgroundId());
    // Song 1003 is in the table and is played, although it may be locked. The numbers -5 and 77
    // belong to no song, so 1007 is heard instead.
    for (auto [played, heard] : {std::pair(1003, 1003), std::pair(-5, 1007), std::pair(77, 1007)}) {
        GameContext::LastPlaySongId = played;
        EXPECT_EQ(heard, GameContext::mBackgroundId());
    }
}

} // namespace
