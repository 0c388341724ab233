/*
 * Stateless rules that turn one active buff and the state of a note, the fingers or a beat into an
 * answer; a buff that a function doesn't handle leaves the unbuffed result.
 */
#include "level/NoteBuff.h"

#include <cmath>

bool Forgives(NoteBuff buff, const BuffedNote& note) {
    switch (buff) {
    case NoteBuff::BombImmune: return note.type == NoteType::Bomb;
    case NoteBuff::FeverInvincible: return note.isInFever;
    case NoteBuff::NotMissBeforeFirstCheckPoint: return !note.hasPassedCheckPoint && note.type != NoteType::Bomb;
    default: return false;
    }
}

float FactorOf(NoteBuff buff, const BuffedNote& note) {
    // Returns before `pointsFactor` is read, so FeverScore never multiplies a diamond or star,
    // even during a fever.
    if (note.type == NoteType::Diamond) return buff == NoteBuff::DiamondScore ? 1 : 0;
    if (note.type == NoteType::Star) return buff == NoteBuff::StarScore ? 1 : 0;
    const bool counts =
        buff == NoteBuff::FeverScore ? note.isInFever : buff == NoteBuff::BossAddScore && note.type == NoteType::Boss;
    return counts ? note.pointsFactor : 1;
}

float FeverSeconds(NoteBuff buff, float usualSeconds, float extraSeconds) {
    return buff == NoteBuff::FeverTime ? usualSeconds + extraSeconds : usualSeconds;
}

Lean CameraLean(NoteBuff buff, const PressState& left, const PressState& right) {
    if (buff != NoteBuff::CameraMove) return Lean::None;
    const bool isLeft = left.isDown && left.isLongPress, isRight = right.isDown && right.isLongPress;
    // The tolerance is relative: for a start time of 100 it is 0.0001.
    if (isLeft && isRight && std::abs(left.noteStart - right.noteStart) < 1e-6f * left.noteStart) return Lean::Both;
    if (isLeft && isRight) return left.noteStart > right.noteStart ? Lean::Left : Lean::Right; // the later note wins
    return isLeft ? Lean::Left : isRight ? Lean::Right : Lean::None;
}

float BeatLight(NoteBuff buff, int beat, int randomDigit) {
    // With digits from 0 to 9, 5 to 9 light up: beat 3 with digit 5 gives 1, with digit 4 gives 0.
    return buff == NoteBuff::BeatFlash && beat % 2 == 1 && randomDigit > 4 ? 1 : 0;
}
