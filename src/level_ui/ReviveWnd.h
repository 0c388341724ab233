#pragma once
#include "engine/ui/Text.h"
#include "level_ui/RevivePage.h"

/// The second chance with all ways out: a revive coin leads on at once, and there are another try and another song.
class ReviveWnd final : public WindowBase<ReviveWnd, WindowKind::Cover, RevivePage> {
public:
    Ref<Text> hint, score, bestScore, progressPercent, countdownText;
    Ref<Progress> processBar;
    Ref<SceneObject> first, second; ///< where the large button stands, and a small one
    Ref<SceneObject> breakSign;
    Ref<Button> btnReviveCoin, btnRetry, btnNextSong;
    FIELDS_OF(RevivePage, hint, score, bestScore, progressPercent, countdownText, processBar, first, second, breakSign,
              btnReviveCoin, btnRetry, btnNextSong)

protected:
    void OnOpen() override;
    void ShowSeconds(int left) override;
    void ShowSample() override;

private:
    void ShowRun(int points, int best, float progress);
    void ArrangeButtons(bool retryFirst);
    void OfferCoin();

    void OnClickReviveCoin();
    void OnClickNextSong();
    void OnClickRetry();
};
