#pragma once
#include "engine/ui/Image.h"
#include "ui/Pop.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"

/// A ball on a block, or the dotted outline of a block if there is no ball.
///
///     { "name": "ball", "use": "PodiumBall", "scale": 1.1, "top": 196 }
///
///     ball->Show("fox");
///     ball->mover->Play(); // the ball lands again
class PodiumBall final : public UIItemBase {
public:
    Ref<Pop> mover;
    Ref<BallModel> ball;
    Ref<Image> block, outline;
    FIELDS(mover, ball, block, outline)

    void Show(const std::string& model);
    void ShowPlayersBall(); ///< also shows the player's ornaments
};
