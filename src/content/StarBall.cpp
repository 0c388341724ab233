#include "content/StarBall.h"

#include "content/Rewards.h"
#include "content/ShopOffers.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "data/SongTable.h"
#include "data/Terms.h"

#include <algorithm>

namespace {

constexpr int none = -1;

STORED(int, goalId, "GetWeaponID", 0);
STORED(int, starsAtStart, "GetWeaponPro", 0); ///< how many stars the player had when they started on this goal
STORED(int, starsAtGoal, "GetWeaponRate", 0); ///< how many stars the player needs in all to reach it

bool ComesSoonWithLevel(const WeaponData& ball) {
    constexpr int levelsAhead = 2;
    const Terms terms = TermsOf(ball);
    return terms.comesWithLevel() && terms.level <= PlayerAccount::level + levelsAhead;
}

/// Makes the next locked ball after this one the goal. The player's first `from` stars don't count towards it.
void ChooseGoalAfter(int ball, int from) {
    const WeaponData* goal;
    do {
        ball = ShopOffers::NextLockedWithBuff(ball);
        goal = WeaponTable::Instance().Find(ball);
    } while (goal && ComesSoonWithLevel(*goal)); // the player will soon get these balls anyway
    goalId = ball;
    starsAtStart = from;
    if (goal) starsAtGoal = from + goal->SpecialNum;
}

/// Returns how many stars the player can still win, in all songs.
int StarsStillToBeWon() {
    int left = 0;
    for (auto* song : SongTable::Instance().ListedAndEventSongs()) left += std::max(3 - RecordOf(*song).stars, 0);
    return left;
}

} // namespace

/// Chooses a new goal first if the player has already got the current one in another way.
WeaponData* StarBall::Goal() {
    if (goalId == none) return nullptr;
    auto* goal = WeaponTable::Instance().Find(goalId);
    if (!goal || goal->IsUnlocked()) {
        // the stars won so far count towards the next ball
        ChooseGoalAfter(goal ? goal->Id : WeaponData::Default, starsAtStart);
        goal = WeaponTable::Instance().Find(goalId);
    }
    return starsAtGoal - PlayerAccount::stars <= StarsStillToBeWon() ? goal : nullptr;
}

int StarBall::Stars() { return Goal() ? std::max(PlayerAccount::stars - starsAtStart, 0) : 0; }

int StarBall::StarsToGo() { return Goal() ? std::max(starsAtGoal - PlayerAccount::stars, 0) : 0; }

bool StarBall::IsEarned() { return Goal() && PlayerAccount::stars >= starsAtGoal; }

WeaponData* StarBall::Receive() {
    if (!IsEarned()) return nullptr;
    auto* ball = Goal();
    ChooseGoalAfter(ball->Id, starsAtGoal);
    Rewards::Give({.kind = Reward::Ball, .id = ball->Id}); // also saves the new goal
    return ball;
}
