#pragma once
#include "engine/ui/Text.h"
#include "level_ui/RevivePage.h"

/// The second chance with all ways out: a revive coin leads on at once, and there are another try and another song.
class ReviveWnd final : public WindowBase<ReviveWnd, WindowKind::Cover, RevivePage> {
public:
    Ref<Text> hint, score, bestScore, progressPercent, countdownText;
    Ref<Progress> processBar;
    Ref<SceneObject> btnContinue2;
    Ref<Button> btnReviveCoin, btnRetry, btnNextSong;
    FIELDS_OF(RevivePage, hint, score, bestScore, progressPercent, countdownText, processBar, btnContinue2,
              btnReviveCoin, btnRetry, btnNextSong)

protected:
    void OnOpen() override;
    void ShowSeconds(int left) override;
    void ShowSample() override;

private:
    void ShowRun(int points, int best, float progress);
    void ArrangeButtons();

    void OnClickReviveCoin();
    void OnClickNextSong();
    void OnClickRetry();
};
