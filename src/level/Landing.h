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

/// How far beside the middle of a block the ball still lands on it.
float LandingWidth(BlockType type, const LandingWidths& widths = {});

/// Judges a landing by the distance to the middle of the block (right of it above 0). A trap costs a life of the score.
Landing GetHitType(const NotePoint& point, float offset, const LandingWidths& widths, RunScore& score);
