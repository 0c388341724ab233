#pragma once
#include "home/LoadingBar.h"
#include "ui/WindowBase.h"

/// A plain cover for short waits. The window below it stays the active one.
class EmptyForLoadingWnd final : public WindowBase<EmptyForLoadingWnd, WindowKind::Hint> {
public:
    Ref<LoadingBar> bar;
    FIELDS(bar)

    /// Shows a percentage, or hides the bar if `value` is below 1.
    void Progress(int value);

protected:
    void OnOpen() override;
    void ShowSample() override { Progress(45); }
};
