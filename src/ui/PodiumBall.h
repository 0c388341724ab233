#pragma once
#include "engine/ui/Image.h"
#include "ui/Pop.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"

/// A ball that has landed on a block, or the empty place of one.
///
///     { "name": "ball", "use": "PodiumBall", "scale": 1.1, "top": 196 }
///
///     ball->Show("fox");
///     ball->mover->Play();        // it lands again
class PodiumBall final : public UIItemBase {
public:
    Ref<Pop> mover;
    Ref<BallModel> ball;
    Ref<Image> block;
    FIELDS(mover, ball, block)

    void Show(const std::string& model);
    void ShowOwn(); ///< the ball in use, with all that it wears
};
