#pragma once
#include "level/NotePoint.h"
#include "level/RunScore.h"

enum class BlockHitResult {
    Perfect = 1,
    Good = 2,
    Dead = 3,    ///< beside the block, or no life left
    TrapHit = 4, ///< one life less, the run goes on
};

/// What widens a block for the player.
struct LandingWidths {
    float perfectAreaSizeRate = 1;
    float CrosshairScale = 1;
    bool invincible = false;
};

/// How the ball came down on a block.
struct Landing {
    BlockHitResult result = BlockHitResult::Good;
    ScoreGrade grade = ScoreGrade::None;
    int trap = -1; ///< the trap beside the block that was hit

    int point = -1;  ///< index of the note point
    int spiral = -1; ///< which block of a spiral
    int score = 0;   ///< paid for it
    bool star = false;
    unsigned diamonds = 0; ///< those on the block that it takes, one bit for each
};

/// What happens when the ball lands: it is judged, and takes along what lies there. `offset` is the distance to the
/// middle of the block, right of it above 0.
Landing LandOn(const NotePoint& point, float offset, const LandingWidths& widths, RunScore& score);

/// The judgement alone: the grade with its points, or a life less, or the end.
Landing JudgeLanding(const NotePoint& point, float offset, const LandingWidths& widths, RunScore& score);

/// How far beside the middle of a block the ball still lands on it.
float LandingWidth(BlockType type, const LandingWidths& widths = {});
