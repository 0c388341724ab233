#include "content/DailySongs.h"

#include "core/Tutorial.h"
#include "support/StartedGame.h"

namespace {

class FreeSongs : public StartedGame {
protected:
    void StartOn(Calendar::Moment moment) {
        Start([=] {
            Tutorial::Skip();
            Calendar::Set(moment);
        });
    }
};

TEST_F(FreeSongs, TwoLockedSongsAreFreeUntilMidnightAndNeverTwoDaysRunning) {
    StartOn(Calendar::At(2026, 12, 30, 9));
    EXPECT_TRUE(DailySongs::Today().empty()) << "on the first day";

    StartOn(Calendar::At(2026, 12, 31, 23, 59));
    const SongList free = DailySongs::Today();
    ASSERT_EQ(2u, free.size());
    EXPECT_NE(free[0], free[1]);
    SongList all = SongTable::Instance().Listed();
    const size_t count = all.size();
    DailySongs::PlaceIn(all);
    EXPECT_EQ(count, all.size());
    EXPECT_EQ(free, SongList({all[3], all[6]}));
    for (auto* song : free) EXPECT_FALSE(song->IsUnLock() || song->UnlockType == SongUnlockType::OPEN) << song->Name;

    Calendar::Set(Calendar::At(2027, 1, 1)); // while the player sits at home
    Step();
    for (auto* song : free) EXPECT_FALSE(DailySongs::IsFree(song->SongId)) << song->Name;
    EXPECT_TRUE(DailySongs::IsFree(DailySongs::Today().front()->SongId));
}

TEST_F(FreeSongs, WhenNothingIsLockedNothingIsFree) {
    StartOn(Calendar::At(2026, 12, 30));
    for (auto* song : SongTable::Instance().Listed()) song->SetUnLock();
    StartOn(Calendar::At(2026, 12, 31));
    EXPECT_TRUE(DailySongs::Today().empty());
}

} // namespace
