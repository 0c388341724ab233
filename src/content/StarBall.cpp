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
STORED(int, starsAtStart, "GetWeaponPro", 0); ///< how many stars the player had when they started on this goal
STORED(int, starsAtGoal, "GetWeaponRate", 0); ///< how many stars the player needs in all to reach it

void SetGoal(int ball) {
    goalId = ball;
    starsAtStart = *PlayerAccount::stars;
    if (auto* row = WeaponTable::Instance().Find(ball)) starsAtGoal = starsAtStart + row->SpecialNum;
}

/// Returns how many stars the player can still win, in all songs.
int StarsStillToBeWon() {
    int left = 0;
    for (auto* song : SongTable::Instance().ListedAndEventSongs()) left += std::max(3 - RecordOf(*song).stars, 0);
    return left;
}

} // namespace

/// Chooses the next goal if the player has got the ball in another way.
WeaponData* StarBall::Goal() {
    if (goalId == none) return nullptr;
    auto* goal = WeaponTable::Instance().Find(goalId);
    if (!goal || goal->IsUnlocked()) {
        const int from = *starsAtStart;
        SetGoal(ShopOffers::NextLockedWithBuff(goal ? goal->Id : WeaponData::Default));
        goal = WeaponTable::Instance().Find(goalId);
        starsAtStart = from; // the stars won so far count towards the next ball
        if (goal) starsAtGoal = from + goal->SpecialNum;
    }
    return starsAtGoal - PlayerAccount::stars <= StarsStillToBeWon() ? goal : nullptr;
}

int StarBall::Stars() { return Goal() ? std::max(PlayerAccount::stars - starsAtStart, 0) : 0; }

bool StarBall::IsEarned() { return Goal() && PlayerAccount::stars >= starsAtGoal; }

WeaponData* StarBall::Receive() {
    if (!IsEarned()) return nullptr;
    auto* ball = Goal();
    SetGoal(ShopOffers::NextLockedWithBuff(ball->Id));
    Rewards::Give({.kind = Reward::Ball, .id = ball->Id}); // also saves the new goal
    return ball;
}
