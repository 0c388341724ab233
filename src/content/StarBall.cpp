#include "content/StarBall.h"

#include "content/Rewards.h"
#include "content/ShopOffers.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "data/SongTable.h"

#include <algorithm>

namespace {

constexpr int none = -1;

STORED(int, goalId, "GetWeaponID", 0);
STORED(int, countsFrom, "GetWeaponPro", 0); ///< how many stars the player had at the start of the way
STORED(int, earnedAt, "GetWeaponRate", 0);

void AimAt(int ball) {
    goalId = ball;
    countsFrom = *PlayerAccount::stars;
    if (auto* row = WeaponTable::Instance().GetItem(ball)) earnedAt = countsFrom + row->SpecialNum;
}

/// Returns how many stars the player can still win, in all songs.
int StarsStillToBeWon() {
    int left = 0;
    for (auto* song : SongTable::Instance().ListedAndFestival()) left += std::max(3 - RecordOf(*song).stars, 0);
    return left;
}

} // namespace

/// Chooses the next goal if the player has got the ball in another way.
WeaponData* StarBall::Goal() {
    if (goalId == none) return nullptr;
    auto* goal = WeaponTable::Instance().GetItem(goalId);
    if (!goal || goal->IsUnlock()) {
        const int from = *countsFrom;
        AimAt(ShopOffers::NextLockedWithBuff(goal ? goal->Id : WeaponData::Default));
        goal = WeaponTable::Instance().GetItem(goalId);
        countsFrom = from; // the stars won so far count towards the next ball
        if (goal) earnedAt = from + goal->SpecialNum;
    }
    return earnedAt - PlayerAccount::stars <= StarsStillToBeWon() ? goal : nullptr;
}

int StarBall::Stars() { return Goal() ? std::max(PlayerAccount::stars - countsFrom, 0) : 0; }

bool StarBall::IsEarned() { return Goal() && PlayerAccount::stars >= earnedAt; }

WeaponData* StarBall::Receive() {
    if (!IsEarned()) return nullptr;
    auto* ball = Goal();
    AimAt(ShopOffers::NextLockedWithBuff(ball->Id));
    Rewards::Give({.kind = Reward::Ball, .id = ball->Id}); // also saves the new goal
    return ball;
}
