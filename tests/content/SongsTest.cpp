/*
 * Checks how levels, unlocked songs and diamonds decide which song comes next, is announced as
 * new, can be bought or is given after a run. The fixture starts a game without the tutorial, and
 * the tests then change the account and the song table directly. Steps within a test build on each
 * other, because unlocked songs stay unlocked.
 */
#include "content/Songs.h"

#include "core/Tutorial.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "data/WeaponTable.h"
#include "support/StartedGame.h"

namespace {

class SongChoice : public StartedGame {
protected:
    // GoogleTest constructs the fixture anew for each test, so no test sees what another has
    // unlocked.
    SongChoice() {
        Start([] { Tutorial::Skip(); });
    }
    // Dereferences the result at once, so it may only be used with ids that the table lists.
    static SongData& Song(int id) { return *SongTable::Instance().FindListed(id); }
};

TEST_F(SongChoice, SkipsLockedSongs) {
    EXPECT_EQ(&Song(1007), Songs::NextUnlocked(&Song(1001)));
    EXPECT_EQ(&Song(1001), Songs::NextUnlocked(&Song(1007))) << "all others are locked, so the first song follows";
    PlayerAccount::level = 2;
    EXPECT_EQ(&Song(1013), Songs::NextUnlocked(&Song(1007))) << "opened by the player's level";
    // Going back to level 1 takes nothing away: song 1013 remains unlocked.
    PlayerAccount::level = 1;
    EXPECT_TRUE(Song(1013).IsUnlocked());
    EXPECT_FALSE(Song(1003).IsUnlocked());
    Song(1006).SetUnlocked();
    // Songs follow in the order of the list and not by id, so 1006 comes after 1013.
    EXPECT_EQ(&Song(1006), Songs::NextUnlocked(&Song(1013)));
}

TEST_F(SongChoice, ASongFromANewPlayerLevelIsShownOnce) {
    EXPECT_EQ(nullptr, Songs::NewFromLevel());
    Song(1014).SetUnlocked();
    EXPECT_EQ(nullptr, Songs::NewFromLevel()) << "the song was a gift";
    // Being unlocked isn't enough to be new: song 1014 is reported only when the level has reached
    // it as well.
    PlayerAccount::level = 5;
    EXPECT_EQ(&Song(1014), Songs::NewFromLevel());
    EXPECT_TRUE(Songs::IsNew(Song(1014)));
    Songs::MarkNewAsSeen();
    EXPECT_EQ(nullptr, Songs::NewFromLevel());
    PlayerAccount::level = 7;
    // One recorded play is enough to keep a song from being announced, even if nobody called
    // MarkNewAsSeen for it.
    RecordOf(Song(1008)).timesPlayed = 1;
    EXPECT_EQ(nullptr, Songs::NewFromLevel()) << "the player has played it";
    EXPECT_FALSE(Songs::IsNew(Song(1001)) || Songs::IsNew(Song(1008)) || Songs::IsNew(Song(1012)));
}

TEST_F(SongChoice, ExactlyThePriceIsEnoughToBuyASong) {
    const int cheapest = Song(1004).UnlockNumber(0);
    // One diamond less than the price leaves the song out; the exact price lists it, and only
    // once.
    PlayerAccount::diamonds = cheapest - 1;
    EXPECT_EQ(0, std::ranges::count(Songs::Affordable(), &Song(1004)));
    PlayerAccount::diamonds = cheapest;
    EXPECT_EQ(1, std::ranges::count(Songs::Affordable(), &Song(1004)));
    // Songs of type Activity must not be offered for diamonds, however many the player has.
    PlayerAccount::diamonds = 100'000;
    for (auto* song : Songs::Affordable()) EXPECT_NE(SongUnlockType::Activity, song->UnlockType) << song->Name;
}

TEST_F(SongChoice, PlayerLevelsUnlockSongsAndGroups) {
    // The song counts are totals and not gains: level 4 has earned 3 songs and level 7 has earned
    // 4. Level 1 has earned none but already belongs to group 1.
    const struct {
        int level;
        size_t songs;
        int group;
    } cases[] = {{1, 0, 1}, {2, 1, 1}, {4, 3, 1}, {7, 4, 2}, {13, 7, 3}};
    for (auto& one : cases) {
        EXPECT_EQ(one.songs, Songs::EarnedBy({.level = one.level}).size()) << one.level;
        EXPECT_EQ(one.group, Songs::GroupAtLevel(one.level)) << one.level;
    }
}

TEST_F(SongChoice, BallsAreGivenBeforeSongs) {
    // The same ball would be offered again until it is unlocked, so each round unlocks it to get
    // to the next gift.
    for (const int ball : {4013, 4004}) {
        EXPECT_EQ(ball, Songs::GiftAfterRun()->id);
        WeaponTable::Instance().Find(ball)->SetUnlocked();
    }
    EXPECT_EQ(1013, Songs::GiftAfterRun()->id);
    // NextLocked takes a SortId and looks beyond it: song 1013 isn't the answer, although it is
    // still locked itself.
    EXPECT_EQ(&Song(1003), Songs::NextLocked(Song(1013).SortId));
    for (auto* song : SongTable::Instance().Listed()) song->SetUnlocked();
    EXPECT_FALSE(Songs::GiftAfterRun());
}

TEST_F(SongChoice, HomePlaysTheLastSongIfItStillExists) {
    EXPECT_EQ(1007, Songs::LastGameSong());
    // Song 1003 is played although nothing has unlocked it. The ids -5 and 77 belong to no song
    // here, so both fall back to 1007.
    for (auto [played, heard] : {std::pair(1003, 1003), std::pair(-5, 1007), std::pair(77, 1007)}) {
        Songs::lastPlayed = played;
        EXPECT_EQ(heard, Songs::LastGameSong());
    }
}

} // namespace
