#include "level/RunScore.h"

#include "data/GameConstants.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

RunScore RunScore::WithLives(int HP) {
    RunScore score;
    score.lives = score.maxLives = std::max(1, HP);
    return score;
}

int RunScore::WithBuff(int count) const { return int(std::ceil(diamondRate * float(count) - 0.01f)); }

int RunScore::AddLanding(ScoreGrade grade, int times) {
    const auto pay = [&](int worth, int& count) {
        const bool isRaised = grade != ScoreGrade::GOOD && perfectRateLeft != 0;
        const float rate = isRaised ? scoreRate * perfectRate : scoreRate;
        const int points = int(rate * float(times * worth * Multiplier()));
        if (isRaised && perfectRateLeft > 0) --perfectRateLeft;
        ++count;
        AddPoints(points);
        grade == ScoreGrade::GOOD ? BreakCombo() : void(++combo);
        return points;
    };
    switch (grade) {
    case ScoreGrade::PERFECTPLUS: return pay(GameConstants::HitPerfectPlusScore, perfectPlusCount);
    case ScoreGrade::PERFECT: return pay(GameConstants::HitPerfectScore, perfectCount);
    case ScoreGrade::GOOD: return pay(GameConstants::HitGoodScore, goodCount);
    case ScoreGrade::None: break;
    }
    return 0;
}

void RunScore::AddPoints(int points) {
    constexpr int64_t most = std::numeric_limits<int>::max(); // an endless run without a fall gets there
    total = int(std::clamp<int64_t>(int64_t(total) + points, 0, most));
}

void RunScore::BreakCombo() {
    combo = 0;
    isFullCombo = false;
}

void RunScore::AddStars(int delta) {
    stars += delta;
    AddPoints(delta * GameConstants::HitStarScore);
}

void RunScore::RestoreLives(int num) {
    lives = num > 0 ? num : maxLives;
    maxLives = std::max(maxLives, lives);
}
