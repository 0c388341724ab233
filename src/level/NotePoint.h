#pragma once
#include "data/ChartNote.h"
#include "engine/base/Maths.h"

enum class TrapSide { Left, Right, Both };

/// One note on the road: its block, where that block is, and when the ball lands on it.
struct NotePoint {
    int noteId = 0; ///< row in the chart, from 1
    BlockType block = BlockType::Default;
    NoteType item = NoteType::Normal;
    float beginTime = 0;   ///< seconds into the song
    float endTime = 0;     ///< later than beginTime for long notes, such as spirals
    int line = 256;        ///< position across the road: 0 left, 256 middle, 512 right
    int ball = 0;          ///< id of the ball to pick up on this block, or 0
    bool isAccent = false; ///< the scenery pulses with the landing
    bool hasArrow = false;
    bool startsShower = false;        ///< landing on this block makes it rain, in most worlds
    float volume = 1;                 ///< volume of the landing sound
    bool alwaysSoundsPerfect = false; ///< even a good landing plays the sound of a perfect one

    vec3 position{0};      ///< centre of the block's top face
    float laidTime = 0;    ///< level clock when the block appears; sliding blocks start to move then
    float landTime = 0;    ///< level clock when the ball lands
    float leaveTime = 0;   ///< level clock when the ball takes off: on a spiral, later than landTime
    float pieceLength = 0; ///< length of one piece of a rail's body
    TrapSide trapSide = TrapSide::Left;
    int trapCount = 0; ///< number of traps next to the block

    const BlockRules& Rules() const { return RulesOf(block); }

    bool IsLongPress() const { return item == NoteType::Normal && endTime - beginTime > 1e-6f * endTime; }

    /// Returns how many of the song's beats the note counts for.
    int Beats() const {
        if (item == NoteType::CheckPoint || item == NoteType::Bomb) return 0;
        return IsLongPress() ? 2 : 1;
    }
};
