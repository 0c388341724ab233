#pragma once
#include "level/NotePoint.h"
#include "level/RunScore.h"

enum class BlockHitResult {
    Perfect = 1,
    Good = 2,
    Dead = 3,    ///< missed the block, or lost the last life
    TrapHit = 4, ///< hit a trap, and the run continues
};

/// Factors for the widths of a block's zones. They depend on the ball and the world.
struct LandingWidths {
    float perfect = 1;         ///< multiplies the width of the perfect zone
    float block = 1;           ///< multiplies the width of the whole block
    bool isInvincible = false; ///< the ball can land up to 10 units from the middle of a block, and traps cost no life
};

/// The outcome of one landing.
struct Landing {
    BlockHitResult result = BlockHitResult::Good;
    ScoreGrade grade = ScoreGrade::None;
    int trap = -1; ///< index of the side trap that the ball hit, or -1

    int pointIndex = -1; ///< in `LevelRun::points`
    int spiral = -1;     ///< index of the block within a spiral, or -1
    int points = 0;
    bool hasStar = false;
    unsigned diamonds = 0; ///< collected diamonds, one bit for each
};

/// How a landing was judged, before `AddTo` changes the score.
struct Judgement {
    ScoreGrade grade = ScoreGrade::None; ///< None if the ball missed the block or hit a trap
    bool hitTrap = false;
    bool costsLife = false;
    int trap = -1; ///< index of the side trap that the ball hit, or -1
};

/// Judges a landing. `offset` is the distance from the middle of the block, positive to the right.
Judgement Judge(const NotePoint& point, float offset, const LandingWidths& widths);

/// Adds a landing to the score: points and combo, or lost lives.
Landing AddTo(RunScore& score, const Judgement& judged, int pointsFactor = 1);

/// Collects the star and the ball on a block, if there are any. Returns true if there was a star.
bool CollectItems(const NotePoint& point, RunScore& score);

/// Judges a landing, adds it to the score and collects what is on the block.
Landing LandOn(const NotePoint& point, float offset, const LandingWidths& widths, RunScore& score);

/// Returns how far from the middle of a block the ball can land without missing it.
float LandingReach(BlockType type, const LandingWidths& widths = {});
