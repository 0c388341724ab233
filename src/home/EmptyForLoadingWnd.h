#pragma once
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// A plain cover for short waits. The window below stays the one that the player is on.
class EmptyForLoadingWnd final : public WindowBase<EmptyForLoadingWnd> {
public:
    Ref<Text> progressText;
    FIELDS(progressText)

    /// In percent; below 1 no number is shown.
    void Progress(int value);

protected:
    void OnOpen() override;
    void ShowSample() override { Progress(45); }
};
