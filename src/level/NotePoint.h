#pragma once
#include "data/ChartNote.h"
#include "engine/base/Maths.h"

/// One note on the road: which block it is, where that stands and when the ball comes down on it.
struct NotePoint {
    int noteId = 0; ///< place in the chart, from 1
    BlockType Type = BlockType::Default;
    NoteType mType = NoteType::Normal;
    float beginTime = 0;
    float endTime = 0;
    int line = 256;
    int Event = 0;
    int Skin = 0;          ///< weapon that lies on the block, or 0
    bool IsAccent = false; ///< the scenery swells with the landing
    bool hasArrow = false; ///< shows a new player where to land
    float Volume = 1;      ///< of its landing
    int SoundEffects = 0;  ///< which of the ball's sounds is the least: 0 of good landings, 1 of perfect ones

    vec3 position{0};      ///< centre of the block's top
    float laidTime = 0;    ///< level clock at which the block appears, and from which a sliding one moves
    float landTime = 0;    ///< level clock at which the ball lands
    float leaveTime = 0;   ///< later than landTime only on a spiral
    float pieceLength = 0; ///< of a rail's body
    int trapSide = 0;      ///< 0 left, 1 right, 2 both
    int trapCount = 0;     ///< blocks of type Trap beside this one

    const BlockRules& Rules() const { return RulesOf(Type); }

    bool IsLongPress() const { return mType == NoteType::Normal && endTime - beginTime > 1e-6f * endTime; }

    /// What the note counts among the song's beats.
    int GetBeatNum() const {
        if (mType == NoteType::CheckPoint || mType == NoteType::Bomb) return 0;
        return IsLongPress() ? 2 : 1;
    }
};
