#pragma once
#include "home/SweepMusicAdjustmentPanel.h"
#include "ui/WindowBase.h"

/// The page on which the player brings sound and picture together.
class AdjustDelayWnd final : public WindowBase<AdjustDelayWnd> {
public:
    Ref<SweepMusicAdjustmentPanel> panel;
    FIELDS(panel)

protected:
    void OnOpen() override;
    void OnClose() override;
};
