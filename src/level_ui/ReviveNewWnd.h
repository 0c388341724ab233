#pragma once
#include "level_ui/RevivePage.h"

/// The second chance in its simplest form: go on, or let the ring run out.
class ReviveNewWnd final : public WindowBase<ReviveNewWnd, WindowKind::Cover, RevivePage> {
public:
    FIELDS_OF(RevivePage)

protected:
    void OnOpen() override;
};
