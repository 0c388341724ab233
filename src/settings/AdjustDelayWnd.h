#pragma once
#include "settings/SweepMusicAdjustmentPanel.h"
#include "ui/WindowBase.h"

/// Lets the player match the picture to the sound. Stops the music at home while it is open.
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
