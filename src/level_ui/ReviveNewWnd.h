#pragma once
#include "level_ui/RevivePage.h"

/// The simplest revive window: continue, or let the countdown run out.
class ReviveNewWnd final : public WindowBase<ReviveNewWnd, WindowKind::Cover, RevivePage> {
public:
    FIELDS_OF(RevivePage)

protected:
    void OnOpen() override;
};
