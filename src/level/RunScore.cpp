#include "level/RunScore.h"

#include <algorithm>

RunScore RunScore::ResetData(int HP) {
    RunScore score;
    score.lifeNum = score.totalLifeNum = std::max(1, HP);
    return score;
}

int RunScore::Land(ScoreGrade grade) {
    const auto pay = [&](int worth, int& count, int& sum) {
        const int points = int(AddScoreGetRate * float(worth) * float(ScoreMultiple()));
        ++count;
        sum += points;
        Score += points;
        ModifyPerfectCombo(grade != ScoreGrade::GOOD, grade == ScoreGrade::GOOD);
        return points;
    };
    switch (grade) {
    case ScoreGrade::PERFECTPLUS: return pay(512, PerfectPlusCount, PerfectPlusScoreCount);
    case ScoreGrade::PERFECT: return pay(256, PerfectCount, PerfectScoreCount);
    case ScoreGrade::GOOD: return pay(128, GoodCount, GoodScoreCount);
    case ScoreGrade::None: break;
    }
    return 0;
}

void RunScore::ModifyPerfectCombo(bool isPerfect, bool needClear) {
    if (isPerfect) ++PerfectCombo;
    if (!needClear) return;
    PerfectCombo = 0;
    IsFullCombo = false;
}

void RunScore::ModifyStarCount(int delta) {
    StarCount += delta;
    Score = std::max(0, Score + delta * 500);
}

bool RunScore::LifeNumReduce(bool instantKill) {
    lifeNum = instantKill ? 0 : lifeNum - 1;
    return lifeNum < 1;
}
