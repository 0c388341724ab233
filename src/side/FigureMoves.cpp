/*
 * Keeps no state of its own: the caller passes the current move and an event, and stores the move
 * it gets back. The tests for a holding hand let a strike during a hold lead back to that hold. A
 * caller ends a timed move by sending `Done` once the time from `SecondsOf` has passed.
 */
#include "side/FigureMoves.h"

using enum FigureMove;

bool IsStrike(FigureMove move) {
    return move == LeftHit || move == RightHit || move == BothHit || move == MidHit || move == LeftHitOnRightHold ||
           move == RightHitOnLeftHold;
}
bool HoldsLeft(FigureMove move) { return move == LeftHold || move == BothHold || move == RightHitOnLeftHold; }
bool HoldsRight(FigureMove move) { return move == RightHold || move == BothHold || move == LeftHitOnRightHold; }

FigureMove NextMove(FigureMove now, FigureEvent event) {
    // True if that hand alone holds. `BothHold` is left out so that the cases below can treat it
    // separately.
    const bool holdsLeft = HoldsLeft(now) && now != BothHold, holdsRight = HoldsRight(now) && now != BothHold;
    // Until a new run starts, nothing gets the figure off the ground, not even a late hit or
    // `Done`.
    if (now == Down) return event == FigureEvent::Again ? GetUp : Down;
    switch (event) {
    case FigureEvent::HitLeft: return holdsRight ? now : LeftHit;
    case FigureEvent::HitRight: return holdsLeft ? now : RightHit;
    case FigureEvent::HitBoth: return holdsRight ? LeftHitOnRightHold : holdsLeft ? RightHitOnLeftHold : BothHit;
    case FigureEvent::HitMiddle: return MidHit;
    case FigureEvent::HoldLeft: return holdsRight || now == BothHold ? BothHold : holdsLeft ? now : LeftHold;
    case FigureEvent::HoldRight: return holdsLeft || now == BothHold ? BothHold : holdsRight ? now : RightHold;
    case FigureEvent::ReleaseLeft: return now == BothHold ? RightHold : Run;
    case FigureEvent::ReleaseRight: return now == BothHold ? LeftHold : Run;
    case FigureEvent::Miss: return Miss;
    case FigureEvent::Bomb: return Bomb;
    case FigureEvent::Lost: return Down;
    case FigureEvent::Again: return Run;
    // `RightHitOnLeftHold` counts as holding left, so it ends in `LeftHold`, while a plain
    // `LeftHit` ends in `Run`.
    case FigureEvent::Done: return holdsLeft ? LeftHold : holdsRight ? RightHold : now == BothHold ? now : Run;
    }
    return now;
}

float SecondsOf(FigureMove move) {
    switch (move) {
    case LeftHitOnRightHold:
    case RightHitOnLeftHold: return 0.1f;
    case LeftHit:
    case RightHit:
    case BothHit: return 0.16f;
    case MidHit: return 0.42f;
    case Miss: return 0.5f;
    case Bomb:
    case GetUp: return 0.6f;
    default: return 0;
    }
}
