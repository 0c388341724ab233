/*
 * Plays a run by producing a finger position each frame. Look first works out when each block in
 * sight has been noticed. When the target changes, Aim picks a starting moment, and Reach then
 * plans a smooth move towards the x from AimedX, followed by corrections. The random errors share
 * one generator, so the order of the draws affects the outcome.
 */
#include "level/Person.h"

#include "level/Simulation.h"

#include <algorithm>
#include <cmath>

namespace {

/// Returns how much attention a block needs. 1 is a plain block that the finger has to move for.
float Effort(std::span<const NotePoint> points, int index) {
    const auto& point = points[size_t(index)];
    const auto step = [&](int at) {
        return at > 0 ? points[size_t(at)].position.x - points[size_t(at - 1)].position.x : 0;
    };
    if (point.Rules().isRail && point.block != BlockType::LongHead) return 0.04f;
    if (point.block == BlockType::Wall) return 0.3f;
    if (point.block == BlockType::Spiral || point.block == BlockType::Tilted) return 0.6f;
    if (point.Rules().beginsSection) return 0.5f;
    if (point.block == BlockType::SideTraps || point.block == BlockType::Sliding) return 1.3f;
    if (std::abs(step(index)) < 1.2f) return 0.55f;
    // Quick steps in one direction are easier: blocks at x 0, 2 and 4, landing 0.2 seconds apart,
    // give 0.6 for the third, but turning back to 0 gives 1.
    const bool keepsDirection = index > 0 && step(index) * step(index - 1) > 0;
    return keepsDirection && point.landTime - points[size_t(index - 1)].landTime < 0.26f ? 0.6f : 1;
}

} // namespace

float Person::operator()(const LevelRun& run, float clock) {
    Look(run, clock);
    if (!run.CanSteer()) {
        isMoving = false;
        return finger;
    }
    if (aim != run.target) Aim(run);
    const auto& point = run.points[size_t(aim)];
    const float hand = run.x + run.steering.lag, secondsLeft = point.landTime - clock - 0.06f;
    const bool canCorrect = !isMoving && clock > moveStart + moveSeconds + skill.reactionSeconds * 0.75f;
    if (moves == 0 && clock >= moveDueAt && aim < int(seenAt.size()) && clock >= seenAt[size_t(aim)]) {
        ++moves;
        Reach(AimedX(point, hand, 1), hand, clock, secondsLeft);
    } else if (moves > 0 && moves < 4 && canCorrect) {
        // Counts even if the error is too small to act on, so a block gets at most three
        // corrections or checks after its first move.
        ++moves;
        const float place = AimedX(point, hand, 0.6f);
        if (std::abs(place - hand) > 0.5f) Reach(place, hand, clock, secondsLeft);
    }
    if (isMoving) {
        const float t = std::clamp((clock - moveStart) / moveSeconds, 0.0f, 1.0f);
        // Steers by the gap between the planned x and the current one, turned into a fraction of
        // the playfield: 7 units are 7 / 35 = 0.2.
        finger += (glm::mix(moveFromX, moveToX, t * t * t * (10 - 15 * t + 6 * t * t)) - hand) /
                  LevelSettings::usualSteeringSpeed;
        isMoving = t < 1;
    }
    return finger;
}

void Person::Look(const LevelRun& run, float clock) {
    const auto end = std::min(run.points.size(), size_t(run.target + skill.blocksAhead + 1));
    // Blocks are taken in one at a time, so a demanding block also delays those after it. `seenAt`
    // has the same indices as `run.points`.
    while (seenAt.size() < end && (seenAt.empty() || clock >= seenAt.back())) {
        const float effort = Effort(run.points, int(seenAt.size()));
        seenAt.push_back(clock + skill.secondsPerBlock * clumsiness * effort * std::exp(RandomError(0.22f)));
    }
}

void Person::Aim(const LevelRun& run) {
    aim = run.target;
    moves = 0;
    const bool isDistracted = std::bernoulli_distribution(skill.lapseRate)(random);
    moveDueAt = run.hop.start + std::max(-0.08f, 0.015f + RandomError(skill.timingSpread)) + (isDistracted ? 0.35f : 0);
}

/// Returns the x that the player aims for. `errorScale` multiplies how far they miss it. For blocks as wide as the road
/// they only drift towards the middle, and for walls they don't move at all.
float Person::AimedX(const NotePoint& point, float hand, float errorScale) {
    if (point.block == BlockType::Wall) return hand;
    float place = Road::PlaceOf(point, point.landTime).x;
    if (point.block == BlockType::Sliding) place += RandomError(0.35f + skill.reactionSeconds);
    if (point.trapCount > 0 && point.trapSide != TrapSide::Both) // keep away from the traps
        place += skill.secondsPerBlock * (point.trapSide == TrapSide::Right ? -1.5f : 1.5f);
    // Replaces the place worked out above: a hand at x = 5 aims for 3 * 0.6 = 1.8.
    if (point.Rules().beginsSection) place = std::clamp(hand, -3.0f, 3.0f) * 0.6f;
    return place + RandomError(skill.sloppiness * errorScale);
}

void Person::Reach(float place, float hand, float clock, float secondsLeft) {
    const float distance = std::abs(place - hand);
    const float usual = skill.shortestMove + skill.secondsPerDoubling * std::log2(distance + 1);
    // The curve peaks at 1.875 times its average speed, so the factor 1.9 keeps it below
    // `topSpeed`. For `New` and 3 units, the usual time is 0.42 seconds; with 0.1 left, the move
    // still takes 1.9 * 3 / 26 = 0.22 and ends late.
    moveSeconds = std::max({0.09f, 1.9f * distance / skill.topSpeed, std::min(usual, secondsLeft)});
    isMoving = true;
    moveStart = clock;
    moveFromX = hand;
    moveToX = place + RandomError(skill.tremble * clumsiness * distance / moveSeconds);
}
