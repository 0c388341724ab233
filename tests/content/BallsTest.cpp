/*
 * Checks how players pay for, draw, borrow and earn balls. The constructor of BallOffers starts
 * the game, then each test sets the account or the clock directly and calls the function in
 * question. The tests change the shared tables and account, so the order of the steps within a
 * test matters.
 */
#include "content/Balls.h"

#include "content/PayCost.h"
#include "content/StarTask.h"
#include "core/GameContext.h"
#include "core/Progress.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "support/StartedGame.h"
#include "ui/HintBoxWnd.h"

namespace {

using namespace GameFlowManager;

class BallOffers : public StartedGame {
protected:
    BallOffers() { Start(); }
    static WeaponData& Ball(int id) { return *WeaponTable::Instance().GetItem(id); }
};

TEST_F(BallOffers, OnlyWhatThePlayerCanPayIsTaken) {
    PlayerAccount::Gem = 49;
    EXPECT_FALSE(PayCost(CostType::Gem, 50));
    EXPECT_EQ(49, PlayerAccount::Gem);
    EXPECT_TRUE(PayCost(CostType::Gem, 49));
    EXPECT_TRUE(PayCost(CostType::Free, 10));
    EXPECT_EQ(0, PlayerAccount::Gem);
}

TEST_F(BallOffers, ASurpriseIsABallThatThePlayerDoesNotOwn) {
    // Each drawn ball is unlocked, which shrinks the choice until -1 says that none is left.
    // Without that, the loop would not end.
    for (;;) {
        int id = GetRandomUnlockId(1);
        if (id == -1) break;
        EXPECT_FALSE(Ball(id).IsUnlock());
        EXPECT_LE(id, 4012) << "later ones wait for the second star task";
        Ball(id).SetUnlock();
    }
    EXPECT_TRUE(HintBoxWnd::Instance()) << "the player is told that none is left";
    GameContext::CurrentStarTask = 2;
    EXPECT_GT(GetRandomUnlockId(1), 4012);
}

TEST_F(BallOffers, ALentBallGoesBackAfterItsTime) {
    auto* lent = WeaponTable::Instance().GetItem(GetTryWeaponId());
    ASSERT_TRUE(lent);
    EXPECT_TRUE(NeedShowTryWeaponTipsWnd());
    LastPopTryWeaponTime = Calendar::Now();
    EXPECT_FALSE(NeedShowTryWeaponTipsWnd());
    PlayerAccount::SelectedWeaponId = lent->Id;
    lent->LastTryDateTime() = Calendar::Now();
    TryWeaponOver();
    EXPECT_EQ(lent->Id, PlayerAccount::SelectedWeaponId);
    // Moves the start of the loan back by a day instead of moving the clock. The loan is then
    // over, and the selection returns to ball 4001.
    lent->LastTryDateTime() = Calendar::Now() - std::chrono::hours(24);
    TryWeaponOver();
    EXPECT_EQ(4001, PlayerAccount::SelectedWeaponId);
}

TEST_F(BallOffers, TheShopHasADotUntilThePlayerHasLookedInToday) {
    EXPECT_TRUE(InShopWeaponRedPointAppear());
    ShopWeaponRedPointTime = Calendar::Now();
    EXPECT_FALSE(InShopWeaponRedPointAppear());
    Calendar::Set(Calendar::Now() + std::chrono::hours(24));
    EXPECT_TRUE(InShopWeaponRedPointAppear());
    GameContext::hasUnlockAllItems = true;
    EXPECT_FALSE(InShopWeaponRedPointAppear()) << "nothing left to buy";
}

TEST_F(BallOffers, EveryVideoLendsABallAndTheLastOneGivesIt) {
    for (auto [id, videos] : {std::pair(4011, 3), std::pair(4028, 6), std::pair(4006, 1)}) {
        // Starts at 1 because the call that returns true skips the loop body. For ball 4011, two
        // calls return false and the third returns true: 1 + 2 = 3.
        int watched = 1;
        while (!Ball(id).AddTry()) {
            EXPECT_TRUE(Ball(id).IsTrying());
            ++watched;
        }
        EXPECT_EQ(videos, watched) << id;
    }
}

TEST_F(BallOffers, EnoughNewStarsEarnAllTasksAtOnce) {
    PlayerAccount::NewStar = 5;
    UpdateStarTask();
    EXPECT_EQ(0, GameContext::CurrentStarTask);
    // The last entry is the highest goal, so a single update has to complete all three tasks.
    PlayerAccount::NewStar = RemoteDataTable::Instance().StarTaskArray.back();
    UpdateStarTask();
    EXPECT_EQ(3, GameContext::CurrentStarTask);
    EXPECT_TRUE(Ball(4013).IsUnlock());
    EXPECT_EQ(2027, GameContext::SceneIdList[size_t(*GameContext::CurrentSceneIdIndex)]);
}

} // namespace
