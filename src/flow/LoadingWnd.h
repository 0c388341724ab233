#pragma once
#include "engine/ui/Button.h"
#include "flow/LoadingBar.h"
#include "ui/WindowBase.h"

struct SongData;

/// Covers the screen while a level or a side road loads, and shows the progress. If it takes long, players can go home.
/// If nothing more loads, the game goes home by itself. `Windows::ShowLoading` opens and closes this window.
class LoadingWnd final : public WindowBase<LoadingWnd> {
public:
    Ref<SceneObject> page, background;
    Ref<LoadingBar> bar;
    Ref<Text> tip;
    Ref<Button> btnReturn;
    FIELDS(page, background, bar, tip, btnReturn)

    float percent = 0;

    /// Shows the sky of the song that is loading. Side roads have none.
    void ShowSong(const SongData& song);

    /// Shows a percentage, but never less than before.
    void ShowProgress(float newPercent);
    void ShowHomeButton();

protected:
    void OnOpen() override;
    void OnBack() override {}
    void OnShow() override;
    void OnClose() override;
    void OnFrame() override;
    void ShowSample() override { ShowProgress(45); }

private:
    void LogSong(std::string_view event) const;

    const SongData* shownSong = nullptr;
    float shownSeconds = 0;
    float loaded = 0;   ///< how much of the level has loaded, 0 to 1
    float loadedAt = 0; ///< value of `shownSeconds` when `loaded` last changed
};
