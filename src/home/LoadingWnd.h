#pragma once
#include "engine/ui/Button.h"
#include "home/LoadingBar.h"
#include "ui/WindowBase.h"

/// Covers the screen while a level loads, and tells how far that is. Who has to wait long may go home, and nobody waits
/// for ever. `Windows::ShowLoading` opens and closes it.
class LoadingWnd final : public WindowBase<LoadingWnd> {
public:
    Ref<SceneObject> page, background;
    Ref<LoadingBar> bar;
    Ref<Text> tip;
    Ref<Button> btnReturn;
    FIELDS(page, background, bar, tip, btnReturn)

    float CurrentProgress = 0; ///< in percent

    /// Never goes back.
    void UpdateProgress(float value);
    void ShowReturn();

protected:
    void OnOpen() override;
    void OnReturnClick() override {}
    void OnShow() override;
    void OnClose() override;
    void OnFrame() override;
    void ShowSample() override { UpdateProgress(45); }

private:
    float shownFor = 0;
    float loaded = 0, loadedSince = 0; ///< how much, and when it was less
};
