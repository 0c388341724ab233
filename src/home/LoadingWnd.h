#pragma once
#include "engine/ui/Button.h"
#include "home/LoadingBar.h"
#include "ui/WindowBase.h"

/// Covers the screen while a level loads, and shows the progress. If it takes long, players can go home. If nothing
/// more loads, the game goes home by itself. `Windows::ShowLoading` opens and closes this window.
class LoadingWnd final : public WindowBase<LoadingWnd> {
public:
    Ref<SceneObject> page, background;
    Ref<LoadingBar> bar;
    Ref<Text> tip;
    Ref<Button> btnReturn;
    FIELDS(page, background, bar, tip, btnReturn)

    float CurrentProgress = 0; ///< in percent

    /// Shows a percentage, but never less than before.
    void UpdateProgress(float value);
    void ShowReturn();

protected:
    void OnOpen() override;
    void OnBack() override {}
    void OnShow() override;
    void OnClose() override;
    void OnFrame() override;
    void ShowSample() override { UpdateProgress(45); }

private:
    float shownFor = 0;
    float loaded = 0, loadedSince = 0; ///< fraction of the level, and when it last grew
};
