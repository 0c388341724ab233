/*
 * Takes a landing from an offset to its effects on the score. Judge only looks at the block and
 * the offset, AddTo books the judgement as points or lost lives, and LandOn runs both and then
 * collects diamonds, star and ball if the run goes on. Spirals in LevelRun call Judge and AddTo
 * directly, so the two must keep working without LandOn.
 */
#include "level/Landing.h"

#include "level/Road.h"

#include <bit>
#include <cmath>

namespace {

constexpr int diamondValue = 2;

ScoreGrade GradeOf(BlockType type, float distance, const LandingWidths& widths) {
    // The zones are tested from the inside out, and their edges belong to them. With a perfect
    // width of 1, an offset of 0.3 is PERFECTPLUS and 0.8 is PERFECT.
    if (distance <= 0.3f * widths.perfect) return ScoreGrade::PERFECTPLUS;
    if (distance <= 1.0f * widths.perfect) return ScoreGrade::PERFECT;
    // The edge has to count as a hit: LevelRun::OffsetFrom slides a late ball to exactly this
    // distance.
    return distance <= LandingReach(type, widths) ? ScoreGrade::GOOD : ScoreGrade::None;
}

/// Returns the index of the trap that the ball hits when it lands next to the block, or -1.
int TrapHit(const NotePoint& point, float offset) {
    const TrapSide side = offset > 0 ? TrapSide::Right : TrapSide::Left;
    const bool areOnBothSides = point.trapSide == TrapSide::Both;
    if (point.block != BlockType::SideTraps || (point.trapSide != side && !areOnBothSides)) return -1;
    const int trap = areOnBothSides && side == TrapSide::Right ? 1 : 0; // the nearest one
    // With traps on both sides, index 0 is the left one and 1 the right one. If the list has no
    // such trap, the landing is a plain miss.
    return trap < point.trapCount ? trap : -1;
}

/// Returns the diamonds that a landing collects, one bit for each. A perfect landing collects all of them, any other
/// landing only the one that the ball touches.
unsigned DiamondsTaken(float offset, bool isPerfect) {
    unsigned taken = 0;
    for (size_t i = 0; i < std::size(Road::diamondX); ++i)
        if (isPerfect || std::abs(offset - Road::diamondX[i]) < 1.1f) taken |= 1u << i;
    return taken;
}

} // namespace

Judgement Judge(const NotePoint& point, float offset, const LandingWidths& widths) {
    Judgement judged{.grade = GradeOf(point.block, std::abs(offset), widths)};
    // Side traps matter only once the block itself is missed.
    if (judged.grade == ScoreGrade::None) judged.trap = TrapHit(point, offset);
    judged.hitTrap = point.block == BlockType::Trap || judged.trap >= 0;
    judged.costsLife = judged.hitTrap && !widths.isInvincible;
    // Comes after the trap search, which needs the grade by distance. A trap hit and a miss now
    // share the grade None, which is why AddTo asks for hitTrap first.
    if (judged.hitTrap) judged.grade = ScoreGrade::None;
    return judged;
}

Landing AddTo(RunScore& score, const Judgement& judged, int pointsFactor) {
    Landing landing{.grade = judged.grade, .trap = judged.trap};
    if (judged.hitTrap) {
        // LoseLife runs only if the hit costs a life; an invincible ball gets TrapHit and keeps
        // its lives.
        const bool wasLast = judged.costsLife && score.LoseLife();
        landing.result = wasLast ? BlockHitResult::Dead : BlockHitResult::TrapHit;
    } else if (judged.grade == ScoreGrade::None) {
        landing.result = BlockHitResult::Dead;
    } else {
        // The upgrade comes before the result and the points are set, so both treat the landing as
        // perfect.
        if (landing.grade == ScoreGrade::GOOD && score.goodsToUpgrade > 0) {
            --score.goodsToUpgrade;
            landing.grade = ScoreGrade::PERFECT;
        }
        landing.result = landing.grade == ScoreGrade::GOOD ? BlockHitResult::Good : BlockHitResult::Perfect;
        landing.points = score.AddLanding(landing.grade, pointsFactor);
    }

    if (landing.result == BlockHitResult::Dead) {
        // A miss ends the run even when lives are left.
        score.LoseAllLives();
        score.BreakCombo();
    }
    return landing;
}

// LevelRun::Revive calls this too, for the block whose items a fatal landing left behind.
bool CollectItems(const NotePoint& point, RunScore& score) {
    const bool hasStar = point.item == NoteType::Star;
    if (hasStar) score.AddStars(1);
    if (point.ball > 0) score.foundBall = point.ball;
    return hasStar;
}

Landing LandOn(const NotePoint& point, float offset, const LandingWidths& widths, RunScore& score) {
    Landing landing = AddTo(score, Judge(point, offset, widths), point.Rules().pointsFactor);
    // A trap hit that the ball survives goes on from here and can still collect items.
    if (landing.result == BlockHitResult::Dead) return landing;

    // Taken from the result and not from the distance, so an upgraded GOOD also earns the beats
    // and all the diamonds.
    const bool isPerfect = landing.result == BlockHitResult::Perfect;
    if (isPerfect) score.perfectBeats += point.Beats();
    if (point.Rules().hasDiamonds) landing.diamonds = DiamondsTaken(offset, isPerfect);
    // Each set bit is one diamond: two bits add 4.
    score.diamonds += diamondValue * std::popcount(landing.diamonds);
    landing.hasStar = CollectItems(point, score);
    return landing;
}

float LandingReach(BlockType type, const LandingWidths& widths) {
    // Replaces the block's own reach, whatever its type or width factor.
    if (widths.isInvincible) return 10;
    return Road::blockScale.x * RulesOf(type).reach * widths.block;
}
