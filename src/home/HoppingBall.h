#pragma once
#include "engine/ui/Control.h"
#include "world/BallLook.h"

/// Shows the player's ball hopping between two blocks, mostly on loading screens.
///
///     { "use": "HoppingBall" }
class HoppingBall final : public Control {
public:
    Ref<BallModel> ball;
    Ref<SceneObject> light;
    FIELDS(ball, light)

    void Draw(Painter& painter) const override;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    float progress = 0; ///< place of the ball: 0 on the left block, 1 on the right one
    bool isReturning = false;
};
