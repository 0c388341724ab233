#pragma once
#include "home/LoadingBar.h"
#include "ui/WindowBase.h"

/// A plain cover for short waits. The window below stays the one that the player is on.
class EmptyForLoadingWnd final : public WindowBase<EmptyForLoadingWnd, WindowKind::Hint> {
public:
    Ref<LoadingBar> bar;
    FIELDS(bar)

    /// In percent; below 1 nothing of it is shown.
    void Progress(int value);

protected:
    void OnOpen() override;
    void ShowSample() override { Progress(45); }
};
