/*
 * Checks which locked songs DailySongs lends to the player for a day. Each test starts the game on
 * a set date and then moves the calendar, with Step where a running game has to notice the change.
 * Unlocked states and recommendations are altered in the song table to narrow the choice.
 */
#include "content/DailySongs.h"

#include "core/Tutorial.h"
#include "data/Terms.h"
#include "support/StartedGame.h"

namespace {

class FreeSongs : public StartedGame {
protected:
    // The date is set inside the start, so the game never sees the real one.
    void StartOn(Calendar::Moment moment) {
        Start([=] {
            Tutorial::Skip();
            Calendar::Set(moment);
        });
    }
};

TEST_F(FreeSongs, TwoDifferentLockedSongsAreFreeEachDay) {
    StartOn(Calendar::At(2026, 12, 30, 9));
    EXPECT_TRUE(DailySongs::Today().empty()) << "no song is free on the first day";

    StartOn(Calendar::At(2026, 12, 31, 23, 59));
    const SongList free = DailySongs::Today();
    ASSERT_EQ(2u, free.size());
    EXPECT_NE(free[0], free[1]);
    SongList all = SongTable::Instance().Listed();
    const size_t count = all.size();
    DailySongs::MoveInto(all);
    EXPECT_EQ(count, all.size());
    // MoveInto brings the two free songs to the fourth and seventh places. The count stays the
    // same, so they are moved rather than added.
    EXPECT_EQ(free, SongList({all[3], all[6]}));
    for (auto* song : free) EXPECT_FALSE(song->IsUnlocked() || TermsOf(*song).comesWithLevel()) << song->Name;

    Calendar::Set(Calendar::At(2027, 1, 1)); // midnight passes while the game is running
    Step();
    for (auto* song : free) EXPECT_FALSE(DailySongs::IsFree(song->SongId)) << song->Name;
    const SongList next = DailySongs::Today();
    EXPECT_TRUE(DailySongs::IsFree(next.front()->SongId));
    // Going back to December 31 must not bring back that day's songs: the choice made for the
    // later day stays.
    Calendar::Set(Calendar::At(2026, 12, 31, 18)); // the player has flown west
    Step();
    EXPECT_TRUE(DailySongs::IsFree(next.front()->SongId));
    EXPECT_EQ(next, DailySongs::Today()) << "open windows still show these songs";

    DailySongs::firstSong = 1998; // a newer table may no longer have it
    EXPECT_EQ(2u, DailySongs::Today().size());
}

TEST_F(FreeSongs, OnlyOneIsFreeWhenFewAreLocked) {
    StartOn(Calendar::At(2026, 12, 30));
    const SongList last = SongTable::Instance().WithUnlockType(SongUnlockType::ADUnlock);
    // Unlocks every listed song outside this group, so the group alone is left to choose from.
    for (auto* song : SongTable::Instance().Listed()) song->SetUnlocked(std::ranges::count(last, song) == 0);
    SongList before;
    for (const size_t locked : {3, 3, 3, 2, 2, 1, 1, 0}) {
        Calendar::Set(Calendar::Now() + std::chrono::hours(24));
        // The first songs of the group stay locked, as many as the round says. None is locked
        // again, so the numbers in the list may only fall.
        for (size_t i = locked; i < last.size(); ++i) last[i]->SetUnlocked();
        const SongList free = DailySongs::Today();
        EXPECT_EQ(locked == 0 ? 0 : 1, free.size());
        // With a single locked song there is nothing to change to, so a repeat is allowed.
        if (locked > 1) EXPECT_NE(before, free);
        before = free;
    }
}

TEST_F(FreeSongs, RecommendedOnesArePreferred) {
    StartOn(Calendar::At(2026, 12, 30));
    const std::vector<int> chosen{1006, 1004, 1002, 1017};
    // Gives the chosen songs 1 and all other listed ones 0. Several days in a row draw on the same
    // four, so the preference has to hold even after some have had their turn.
    for (auto* song : SongTable::Instance().Listed()) song->Recommend = int(std::ranges::count(chosen, song->SongId));
    for (int day = 1; day <= 5; ++day) {
        Calendar::Set(Calendar::At(2027, 1, day));
        for (auto* song : DailySongs::Today()) EXPECT_EQ(1, song->Recommend) << song->Name;
    }
}

} // namespace
