#pragma once
#include "settings/SweepMusicAdjustmentPanel.h"
#include "ui/WindowBase.h"

/// Lets the player match the music to what they see. The home music stops while the window is open.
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
