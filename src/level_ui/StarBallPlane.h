#pragma once
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"

/// The next ball that new stars bring, and how near it is. It goes when they have brought them all.
class StarBallPlane final : public UIItemBase {
public:
    Ref<BallModel> ball;
    Ref<Text> StarRate;
    Ref<Progress> mStarFill;
    FIELDS(ball, StarRate, mStarFill)

    /// `starsToCome` are still on their way.
    void Show(int starsToCome);
    void Refresh(); ///< it runs to what there is now

protected:
    void OnCreate() override;
};
