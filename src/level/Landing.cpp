#include "level/Landing.h"

#include "level/Road.h"

#include <bit>
#include <cmath>

namespace {

constexpr int diamondIsWorth = 2;

ScoreGrade GradeOf(BlockType type, float distance, const LandingWidths& widths) {
    if (distance <= 0.3f * widths.perfect) return ScoreGrade::PERFECTPLUS;
    if (distance <= 1.0f * widths.perfect) return ScoreGrade::PERFECT;
    return distance <= LandingWidth(type, widths) ? ScoreGrade::GOOD : ScoreGrade::None;
}

/// Returns the trap on the side of the block where the ball came down, or -1.
int TrapHit(const NotePoint& point, float offset) {
    const bool right = offset > 0;
    const bool guarded = point.trapSide == 2 || right == (point.trapSide == 1);
    if (point.block != BlockType::SideTraps || !guarded) return -1;
    const int trap = right && point.trapCount > 1 ? 1 : 0;
    return trap < point.trapCount ? trap : -1;
}

/// Returns one bit for each diamond. A perfect landing collects all of them, any other only the one it touches.
unsigned DiamondsTaken(float offset, bool isPerfect) {
    unsigned taken = 0;
    for (size_t i = 0; i < std::size(Road::diamondX); ++i)
        if (isPerfect || std::abs(offset - Road::diamondX[i]) < 1.1f) taken |= 1u << i;
    return taken;
}

} // namespace

Landing LandOn(const NotePoint& point, float offset, const LandingWidths& widths, RunScore& score) {
    Landing landing = JudgeLanding(point, offset, widths, score);
    if (landing.result == BlockHitResult::Dead) return landing;

    const bool isPerfect = landing.result == BlockHitResult::Perfect;
    if (isPerfect) score.perfectBeats += point.Beats();
    landing.star = point.item == NoteType::Star;
    if (landing.star) score.AddStars(1);
    if (point.Rules().hasDiamonds) landing.diamonds = DiamondsTaken(offset, isPerfect);
    score.diamonds += diamondIsWorth * std::popcount(landing.diamonds);
    if (point.ball > 0) score.foundBall = point.ball;
    return landing;
}

Landing JudgeLanding(const NotePoint& point, float offset, const LandingWidths& widths, RunScore& score) {
    Landing landing{.grade = GradeOf(point.block, std::abs(offset), widths)};
    if (landing.grade == ScoreGrade::None) landing.trap = TrapHit(point, offset);

    if (point.block == BlockType::Trap || landing.trap >= 0) {
        landing.grade = ScoreGrade::None;
        const bool dead = !widths.invincible && score.LoseLife();
        landing.result = dead ? BlockHitResult::Dead : BlockHitResult::TrapHit;
    } else if (landing.grade == ScoreGrade::None) {
        landing.result = BlockHitResult::Dead;
    } else {
        if (landing.grade == ScoreGrade::GOOD && score.goodsToUpgrade > 0) {
            --score.goodsToUpgrade;
            landing.grade = ScoreGrade::PERFECT;
        }
        landing.result = landing.grade == ScoreGrade::GOOD ? BlockHitResult::Good : BlockHitResult::Perfect;
        landing.score = score.AddLanding(landing.grade, point.Rules().pays);
    }

    if (landing.result == BlockHitResult::Dead) {
        score.LoseAllLives();
        score.BreakCombo();
    }
    return landing;
}

float LandingWidth(BlockType type, const LandingWidths& widths) {
    if (widths.invincible) return 10;
    return Road::blockSize.x * RulesOf(type).reach * widths.block;
}
