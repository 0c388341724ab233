#pragma once
#include "flow/LoadingBar.h"
#include "ui/WindowBase.h"

/// A plain cover for short waits. The window below it stays the active one.
class EmptyForLoadingWnd final : public WindowBase<EmptyForLoadingWnd, WindowKind::Hint> {
public:
    Ref<LoadingBar> bar;
    FIELDS(bar)

    /// Hides the bar below 1 percent.
    void ShowProgress(int percent);

protected:
    void OnOpen() override;
    void ShowSample() override { ShowProgress(45); }
};
