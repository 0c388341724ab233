#include "content/DailySongs.h"

#include "core/Daily.h"
#include "core/Progress.h"
#include "support/StartedGame.h"

namespace {

using GameFlowManager::GetDailyFreeSongData;

class DailySongs : public StartedGame {
protected:
    void StartOn(Calendar::Moment moment) {
        Start([=] {
            GameContext::NeedTutorial = 0;
            Calendar::Set(moment);
        });
    }
};

TEST_F(DailySongs, TwoLockedSongsAreFreeUntilMidnightAndNeverTwoDaysRunning) {
    StartOn(Calendar::At(2026, 12, 30, 9));
    EXPECT_TRUE(GetDailyFreeSongData().empty()) << "on the first day";

    StartOn(Calendar::At(2026, 12, 31, 23, 59));
    const SongList free = GetDailyFreeSongData();
    ASSERT_EQ(2u, free.size());
    EXPECT_NE(free[0], free[1]);
    SongList all = SongTable::Instance().GetAllItem();
    const size_t count = all.size();
    GameFlowManager::SetSongListData(all);
    EXPECT_EQ(count, all.size());
    EXPECT_EQ(free, SongList({all[3], all[6]}));
    for (auto* song : free) EXPECT_FALSE(song->IsUnLock() || song->UnlockType == SongUnlockType::OPEN) << song->Name;

    Calendar::Set(Calendar::At(2027, 1, 1)); // while the player sits at home
    Step();
    for (auto* song : free) EXPECT_FALSE(GameContext::isDailyFreeSong(song->SongId)) << song->Name;
    EXPECT_TRUE(GameContext::isDailyFreeSong(GetDailyFreeSongData().front()->SongId));
}

TEST_F(DailySongs, WhenNothingIsLockedNothingIsFree) {
    StartOn(Calendar::At(2026, 12, 30));
    for (auto* song : SongTable::Instance().GetAllItem()) song->SetUnLock();
    StartOn(Calendar::At(2026, 12, 31));
    EXPECT_TRUE(GetDailyFreeSongData().empty());
}

} // namespace
