#include "level/RunScore.h"

#include "data/GameConstants.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

RunScore RunScore::ResetData(int HP) {
    RunScore score;
    score.lifeNum = score.totalLifeNum = std::max(1, HP);
    return score;
}

int RunScore::AtRate(int diamonds) const { return int(std::ceil(AddGoldGetRate * float(diamonds) - 0.01f)); }

int RunScore::Pay(ScoreGrade grade, int times) {
    const auto pay = [&](int worth, int& count) {
        const bool isRaised = grade != ScoreGrade::GOOD && PerfectRateNum != 0;
        const float rate = isRaised ? AddScoreGetRate * PerfectRate : AddScoreGetRate;
        const int points = int(rate * float(times * worth * ScoreMultiple()));
        if (isRaised && PerfectRateNum > 0) --PerfectRateNum;
        ++count;
        Gain(points);
        grade == ScoreGrade::GOOD ? BreakCombo() : void(++PerfectCombo);
        return points;
    };
    switch (grade) {
    case ScoreGrade::PERFECTPLUS: return pay(GameConstants::HitPerfectPlusScore, PerfectPlusCount);
    case ScoreGrade::PERFECT: return pay(GameConstants::HitPerfectScore, PerfectCount);
    case ScoreGrade::GOOD: return pay(GameConstants::HitGoodScore, GoodCount);
    case ScoreGrade::None: break;
    }
    return 0;
}

void RunScore::Gain(int points) {
    constexpr int64_t most = std::numeric_limits<int>::max(); // an endless run without a fall gets there
    Score = int(std::clamp<int64_t>(int64_t(Score) + points, 0, most));
}

void RunScore::BreakCombo() {
    PerfectCombo = 0;
    IsFullCombo = false;
}

void RunScore::ModifyStarCount(int delta) {
    StarCount += delta;
    Gain(delta * GameConstants::HitStarScore);
}

void RunScore::ResumeLife(int num) {
    lifeNum = num > 0 ? num : totalLifeNum;
    totalLifeNum = std::max(totalLifeNum, lifeNum);
}
