#pragma once
#include "level_ui/RevivePage.h"

/// The simplest revive window: continue, or let the countdown run out. Once another page has covered it, there is no
/// countdown any more.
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
