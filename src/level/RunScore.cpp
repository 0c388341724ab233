/*
 * Turns landings into points, combo and counters. AddLanding scores with the combo from before the
 * landing and only then raises or breaks it; all points pass through AddPoints, which keeps the
 * total in range.
 */
#include "level/RunScore.h"

#include "data/GameConstants.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

RunScore RunScore::WithLives(int lives) {
    RunScore score;
    score.lives = score.maxLives = std::max(1, lives);
    return score;
}

int RunScore::WithDiamondBuff(int count) const {
    constexpr float roundingError = 0.01f; // an error this small mustn't add a diamond
    // At rate 1.5, 3 diamonds give 4.49 and so 5, while 2 give 2.99 and so exactly 3.
    return int(std::ceil(diamondRate * float(count) - roundingError));
}

int RunScore::AddLanding(ScoreGrade grade, int pointsFactor) {
    const auto add = [&](int basePoints, int& count) {
        const bool isBoosted = grade != ScoreGrade::GOOD && perfectRateLeft != 0;
        const float rate = isBoosted ? scoreRate * perfectRate : scoreRate;
        // The combo rises only below, so the 15th perfect landing in a row still counts once and
        // the 16th twice.
        const int points = int(rate * float(pointsFactor * basePoints * Multiplier()));
        // A negative count is left alone, so that boost doesn't run out. A count of 1 boosts this
        // landing and then ends.
        if (isBoosted && perfectRateLeft > 0) --perfectRateLeft;
        ++count;
        AddPoints(points);
        if (grade == ScoreGrade::GOOD)
            BreakCombo();
        else
            ++combo;
        return points;
    };
    switch (grade) {
    case ScoreGrade::PERFECTPLUS: return add(GameConstants::perfectPlusPoints, perfectPlusCount);
    case ScoreGrade::PERFECT: return add(GameConstants::perfectPoints, perfectCount);
    case ScoreGrade::GOOD: return add(GameConstants::goodPoints, goodCount);
    case ScoreGrade::None: break;
    }
    return 0;
}

void RunScore::AddPoints(int points) {
    constexpr int64_t most = std::numeric_limits<int>::max(); // a long endless run can reach this limit
    // Adds in 64 bits, because an int sum could overflow before the clamp sees it.
    total = int(std::clamp<int64_t>(int64_t(total) + points, 0, most));
}

void RunScore::BreakCombo() {
    combo = 0;
    isFullCombo = false;
}

void RunScore::AddStars(int count) {
    stars += count;
    AddPoints(count * GameConstants::starPoints);
}

void RunScore::RestoreLives(int count) {
    // With a maximum of 3, a count of 0 gives 3 lives, 2 gives 2, and 5 gives 5 and raises the
    // maximum.
    lives = count > 0 ? count : maxLives;
    maxLives = std::max(maxLives, lives);
}
