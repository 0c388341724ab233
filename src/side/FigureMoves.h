#pragma once

/// What the figure in the lantern range does.
enum class FigureMove {
    Run,
    LeftHit,
    RightHit,
    BothHit,
    MidHit, ///< a strong one in the middle
    LeftHold,
    RightHold,
    BothHold,
    LeftHitOnRightHold, ///< strikes on one side while it holds on the other
    RightHitOnLeftHold,
    Miss,
    Bomb,
    Down, ///< the run is lost
    GetUp,
};

enum class FigureEvent {
    HitLeft,
    HitRight,
    HitBoth,
    HitMiddle,
    HoldLeft,
    HoldRight,
    EndLeft, ///< of a hold
    EndRight,
    Miss,
    Bomb,
    Lost,
    Again,
    Done, ///< the move has come to its end
};

/// What it does next.
FigureMove NextMove(FigureMove now, FigureEvent event);

/// Seconds until a move is done; 0 for those that last.
float SecondsOf(FigureMove move);

bool IsStrike(FigureMove move);
/// Also while the other hand strikes.
bool HoldsLeft(FigureMove move);
bool HoldsRight(FigureMove move);
