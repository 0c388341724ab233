#include "content/Collection.h"

#include "content/Rewards.h"
#include "content/StarTask.h"
#include "core/Counters.h"
#include "core/GameContext.h"
#include "core/Switches.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "support/StartedGame.h"
#include "ui/HintBoxWnd.h"

namespace {

using namespace Collection;

class BallOffers : public StartedGame {
protected:
    BallOffers() { Start(); }
    static WeaponData& Ball(int id) { return *WeaponTable::Instance().GetItem(id); }
};

TEST_F(BallOffers, OnlyWhatThePlayerCanPayIsTaken) {
    PlayerAccount::Gem = 49;
    EXPECT_FALSE(Rewards::Pay(Reward::Diamonds, 50));
    EXPECT_EQ(49, PlayerAccount::Gem);
    EXPECT_TRUE(Rewards::Pay(Reward::Diamonds, 49));
    EXPECT_EQ(0, PlayerAccount::Gem);
}

TEST_F(BallOffers, ASurpriseIsABallThatThePlayerDoesNotOwn) {
    for (;;) {
        int id = DrawSurprise(1);
        if (id == -1) break;
        EXPECT_FALSE(Ball(id).IsUnlock());
        EXPECT_LE(id, 4012) << "later ones wait for the second star task";
        Ball(id).SetUnlock();
    }
    EXPECT_TRUE(HintBoxWnd::Instance()) << "the player is told that none is left";
    StarTask::current = 2;
    EXPECT_GT(DrawSurprise(1), 4012);
}

TEST_F(BallOffers, ALentBallGoesBackAfterItsTime) {
    auto* lent = WeaponTable::Instance().GetItem(Lent());
    ASSERT_TRUE(lent);
    EXPECT_TRUE(OffersTrial());
    trialOfferedAt = Calendar::Now();
    EXPECT_FALSE(OffersTrial());
    PlayerAccount::SelectedWeaponId = lent->Id;
    lent->LastTryDateTime() = Calendar::Now();
    EndTrial();
    EXPECT_EQ(lent->Id, PlayerAccount::SelectedWeaponId);
    lent->LastTryDateTime() = Calendar::Now() - std::chrono::hours(24);
    EndTrial();
    EXPECT_EQ(4001, PlayerAccount::SelectedWeaponId);
}

TEST_F(BallOffers, TheShopHasADotUntilThePlayerHasLookedInToday) {
    EXPECT_TRUE(HasShopDot());
    shopSeenAt = Calendar::Now();
    EXPECT_FALSE(HasShopDot());
    Calendar::Set(Calendar::Now() + std::chrono::hours(24));
    EXPECT_TRUE(HasShopDot());
    Switches::Now().hasUnlockAllItems = true;
    EXPECT_FALSE(HasShopDot()) << "nothing left to buy";
}

TEST_F(BallOffers, EveryVideoLendsABallAndTheLastOneGivesIt) {
    for (auto [id, videos] : {std::pair(4011, 3), std::pair(4028, 6), std::pair(4006, 1)}) {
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
    StarTask::Update();
    EXPECT_EQ(0, StarTask::current);
    PlayerAccount::NewStar = RemoteDataTable::Instance().StarTaskArray.back();
    StarTask::Update();
    EXPECT_EQ(3, StarTask::current);
    EXPECT_TRUE(Ball(4013).IsUnlock());
    EXPECT_EQ(2027, GameContext::SceneIdList[size_t(*Counters::CurrentSceneIdIndex)]);
}

} // namespace
