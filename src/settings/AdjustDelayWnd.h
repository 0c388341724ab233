#pragma once
#include "settings/SweepMusicAdjustmentPanel.h"
#include "ui/WindowBase.h"

/// The page on which the player brings sound and picture together. Music that played before plays again afterwards.
class AdjustDelayWnd final : public WindowBase<AdjustDelayWnd> {
public:
    Ref<SweepMusicAdjustmentPanel> panel;
    FIELDS(panel)

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    bool hadMusic = false;
};
