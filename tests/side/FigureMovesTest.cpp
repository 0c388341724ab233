/*
 * Checks the rules for the figure's moves with a table in which each row gives the current move,
 * an event and the move that must follow.
 */
#include "side/FigureMoves.h"

#include <gtest/gtest.h>

using enum FigureMove;

namespace {

using E = FigureEvent;

// Rows don't build on each other, since each brings its own current move. Events keep their `E::`
// because names such as Miss and Bomb exist in both enums.
constexpr struct {
    FigureMove now;
    E event;
    FigureMove next;
} cases[]{
    {Run, E::HitLeft, LeftHit},
    {LeftHit, E::HitLeft, LeftHit},
    {LeftHit, E::Done, Run},
    {Run, E::HitBoth, BothHit},
    {LeftHold, E::HitMiddle, MidHit},
    // one hand holds a long lantern
    {Run, E::HoldRight, RightHold},
    {RightHold, E::HitLeft, RightHold},
    {RightHold, E::HitRight, RightHit},
    {RightHold, E::HitBoth, LeftHitOnRightHold},
    {LeftHitOnRightHold, E::HitBoth, LeftHitOnRightHold},
    {LeftHitOnRightHold, E::Done, RightHold},
    {LeftHold, E::HitBoth, RightHitOnLeftHold},
    {RightHitOnLeftHold, E::HoldLeft, RightHitOnLeftHold},
    {RightHitOnLeftHold, E::ReleaseLeft, Run},
    // both hands hold a long lantern
    {LeftHitOnRightHold, E::HoldLeft, BothHold},
    {BothHold, E::HoldRight, BothHold},
    {BothHold, E::ReleaseLeft, RightHold},
    {BothHold, E::ReleaseRight, LeftHold},
    // misses and lost runs
    {BothHold, E::Miss, Miss},
    {Miss, E::HitRight, RightHit},
    {Run, E::Bomb, Bomb},
    {Miss, E::Lost, Down},
    {Down, E::Done, Down},
    {Down, E::HitLeft, Down},
    {Down, E::Again, GetUp},
    {GetUp, E::Done, Run},
};

} // namespace

// EXPECT_EQ carries on after a mismatch, so one run reports all wrong rows, with moves and events
// as their enum numbers.
TEST(FigureMoves, EachEventStartsTheRightMove) {
    for (const auto& c : cases)
        EXPECT_EQ(c.next, NextMove(c.now, c.event)) << "move " << int(c.now) << ", event " << int(c.event);
}
