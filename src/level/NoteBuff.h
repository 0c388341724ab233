#pragma once
#include "data/ChartNote.h"

/// What a ball can do to single notes and to the picture, beside the rates that it has for a whole run.
enum class NoteBuff {
    BombImmune,
    FeverInvincible,
    NotMissBeforeFirstCheckPoint,
    DiamondScore,
    StarScore,
    BossAddScore,
    FeverScore,
    FeverTime,
    CameraMove,
    BeatFlash,
};

/// A note in its run, and how strong the buff is there.
struct BuffedNote {
    NoteType type = NoteType::Normal;
    bool inFever = false;
    bool hasCheckPoint = false; ///< the run has passed one
    float effect = 1;
};

/// Whether the note may be missed, or its bomb go off, without costing a life.
bool Forgives(NoteBuff buff, const BuffedNote& note);

/// Times what the note is worth. Diamonds and stars are worth nothing without their buff.
float WorthOf(NoteBuff buff, const BuffedNote& note);

/// How long a fever lasts, in seconds.
float FeverSeconds(NoteBuff buff, float usual, float effect);

/// A finger on one half of the screen.
struct PressState {
    bool isDown = false, isLongPress = false;
    float downTime = 0; ///< when its note begins
};

/// Where the camera leans while notes are held: to one side, or back when both began together.
enum class Lean { None, Left, Right, Both };
Lean CameraLean(NoteBuff buff, const PressState& left, const PressState& right);

/// How bright a part of the scenery is on a beat, by a number from 0 to 9 that was drawn for it. Every other beat is
/// dark.
float BeatLight(NoteBuff buff, int beat, int drawn);
