#pragma once
#include "core/SceneBase.h"
#include "play/GameScene.h"

/// The night course: one long road, played like any level, with its own recording and world. Only the number of blocks
/// counts, and a fall ends the run.
///
/// Its arrangement is assets/charts/through-the-night.txt. Some of its notes are lights in the air instead of blocks.
class NightCourse final : public SceneBase {
public:
    /// Returns how many blocks and lights the ball has passed.
    static int BlocksPassed(const LevelRun& run);

protected:
    Routine StartInit() override;
};
