#pragma once
#include "engine/ui/Text.h"
#include "level_ui/RevivePage.h"
#include "music/DIYSongImporter.h"

/// The usual revive window: offers a video, a revive coin, a restart or another song.
class ReviveWnd final : public WindowBase<ReviveWnd, WindowKind::Cover, RevivePage> {
public:
    Ref<Text> title, hint, score, bestWord, bestScore, progressPercent, countdownText;
    Ref<Progress> progressBar;
    Ref<SceneObject> first, second; ///< places of the large button and of a small one
    Ref<SceneObject> breakSign;
    Ref<Button> btnReviveCoin, btnRetry, btnNextSong;
    FIELDS_OF(RevivePage, title, hint, score, bestWord, bestScore, progressPercent, countdownText, progressBar, first,
              second, breakSign, btnReviveCoin, btnRetry, btnNextSong)

protected:
    void OnOpen() override;
    void ShowSeconds(int left) override;
    void ShowSample() override;

private:
    void ShowRun(int total, int bestBefore, float progress, bool isNewBest);
    void ArrangeButtons(bool isRetryLarge);
    void OfferRetry(bool canRetry);
    void OfferCoin();

    void OnClickReviveCoin();
    void OnClickNextSong();
    void PlayNext(const std::vector<DIYSongFile>& album);
    void OnClickRetry();
};
