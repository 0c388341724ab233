#pragma once
#include "core/SceneBase.h"
#include "play/GameScene.h"

/// One long road through the night, played like any level, with a recording and a world of its own. Only the way
/// counts, and a fall ends it.
///
/// Its blocks, and the lights that hang between the first of them, stand in assets/charts/through-the-night.txt.
class NightCourse final : public SceneBase {
public:
    /// How many blocks and lights lie behind the ball.
    static int WayOf(const LevelRun& run);

protected:
    Routine StartInit() override;
};
