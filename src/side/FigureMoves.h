#pragma once

/// The moves of the figure in the lantern range.
enum class FigureMove {
    Run,
    LeftHit,
    RightHit,
    BothHit,
    MidHit, ///< a strong strike with a spin
    LeftHold,
    RightHold,
    BothHold,
    LeftHitOnRightHold, ///< strikes with the left hand while the right one holds
    RightHitOnLeftHold,
    Miss,
    Bomb, ///< recoils from a dark lantern
    Down, ///< on the ground after a lost run
    GetUp,
};

enum class FigureEvent {
    HitLeft,
    HitRight,
    HitBoth,
    HitMiddle,
    HoldLeft,
    HoldRight,
    ReleaseLeft,
    ReleaseRight,
    Miss,
    Bomb,  ///< a dark lantern was lit
    Lost,  ///< the run is lost
    Again, ///< a new run starts
    Done,  ///< the move is over
};

/// Returns the move that follows `now` after an event.
FigureMove NextMove(FigureMove now, FigureEvent event);

/// Returns how long a move takes, or 0 if it lasts until the next event.
float SecondsOf(FigureMove move);

bool IsStrike(FigureMove move);
/// True while the left hand holds a lantern, even if the right one strikes.
bool HoldsLeft(FigureMove move);
bool HoldsRight(FigureMove move);
