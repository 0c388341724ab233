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

/// Counts the player's stars towards this ball, leaving out the first `from` stars.
void SetGoal(int ball, int from) {
    goalId = ball;
    starsAtStart = from;
    if (auto* row = WeaponTable::Instance().Find(ball)) starsAtGoal = from + row->SpecialNum;
}

/// Returns true if the player owns this ball, or will soon get it with a player level.
bool ComesAnyway(const WeaponData& ball) {
    constexpr int levelsAhead = 2;
    const Terms terms = TermsOf(ball);
    return ball.IsUnlocked() || (terms.comesWithLevel() && terms.level <= PlayerAccount::level + levelsAhead);
}

/// Returns how many stars the player can still win, in all songs.
int StarsStillToBeWon() {
    int left = 0;
    for (auto* song : SongTable::Instance().ListedAndEventSongs()) left += std::max(3 - RecordOf(*song).stars, 0);
    return left;
}

} // namespace

/// Chooses the next goal if the player gets the ball in another way.
WeaponData* StarBall::Goal() {
    auto* goal = WeaponTable::Instance().Find(goalId);
    while (goalId != none && (!goal || ComesAnyway(*goal))) {
        // the stars won so far count towards the next ball
        SetGoal(ShopOffers::NextLockedWithBuff(goal ? goal->Id : WeaponData::Default), starsAtStart);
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
    SetGoal(ShopOffers::NextLockedWithBuff(ball->Id), starsAtGoal);
    Rewards::Give({.kind = Reward::Ball, .id = ball->Id}); // also saves the new goal
    return ball;
}
