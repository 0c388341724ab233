#pragma once
#include "data/ChartNote.h"

/// Buffs of the lantern range. They change points, forgive misses, or affect the fever, the camera or the lights.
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

/// A note, the state of the run at that moment, and how much the buff multiplies points.
struct BuffedNote {
    NoteType type = NoteType::Normal;
    bool isInFever = false;
    bool hasPassedCheckPoint = false;
    float pointsFactor = 1;
};

/// Returns true if the buff saves a life when the player misses the note or hits a bomb.
bool Forgives(NoteBuff buff, const BuffedNote& note);

/// Returns the factor for the note's points. Without their own buff, diamonds and stars score 0.
float FactorOf(NoteBuff buff, const BuffedNote& note);

/// Returns how long a fever lasts. Only the buff `FeverTime` adds `extraSeconds`.
float FeverSeconds(NoteBuff buff, float usualSeconds, float extraSeconds);

/// A finger on one half of the screen.
struct PressState {
    bool isDown = false, isLongPress = false;
    float noteStart = 0; ///< start time of the note it holds
};

/// Which way the camera leans while notes are held. `Both` means that two notes started together, so it looks straight
/// ahead.
enum class Lean { None, Left, Right, Both };
Lean CameraLean(NoteBuff buff, const PressState& left, const PressState& right);

/// Returns 1 if a floor tile lights up on this beat, otherwise 0. On every other beat, about half of the tiles light
/// up. `randomDigit` is different for each tile.
float BeatLight(NoteBuff buff, int beat, int randomDigit);
