#pragma once
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"

/// Shows the next ball that the player gets for stars, and the progress towards it. Hidden if there is no next ball.
class StarBallPlane final : public UIItemBase {
public:
    Ref<BallModel> ball;
    Ref<Text> starsText;
    Ref<Progress> starsFill;
    FIELDS(ball, starsText, starsFill)

    /// Shows the progress without the last `starsToCome` stars, which the result has yet to light up.
    void Show(int starsToCome);
    void FillUp(); ///< moves the bar to the current number of stars

protected:
    void OnCreate() override;
};
