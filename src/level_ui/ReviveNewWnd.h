#pragma once
#include "level_ui/RevivePage.h"

/// The simplest revive window, which offers nothing but a video. Once another page has covered it, the countdown stops
/// permanently. Only the workshop opens this window.
class ReviveNewWnd final : public WindowBase<ReviveNewWnd, WindowKind::Cover, RevivePage> {
public:
    FIELDS_OF(RevivePage)

protected:
    void OnOpen() override;
    void OnFrame() override;
    void OnInactive() override { wasCovered = true; }

private:
    bool wasCovered = false;
};
