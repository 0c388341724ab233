#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "services/Video.h"
#include "ui/WindowBase.h"

struct SongData;

/// Offers a second chance after the last life, for five seconds. A short break gives it, or a revive coin at once.
class ReviveWnd final : public WindowBase<ReviveWnd, WindowKind::Cover> {
public:
    Ref<Text> hint, score, bestScore, progressPercent, countdownText;
    Ref<Progress> processBar, countdownFill;
    Ref<SceneObject> ring, btnContinue2;
    Ref<Button> btnContinue, btnReviveCoin, btnRetry, btnNextSong, giveUp;
    FIELDS(hint, score, bestScore, progressPercent, countdownText, processBar, countdownFill, ring, btnContinue2,
           btnContinue, btnReviveCoin, btnRetry, btnNextSong, giveUp)

protected:
    void OnOpen() override;
    void OnFrame() override;
    void OnReturnClick() override;
    void ShowSample() override;

private:
    void ShowRun(int points, int best, float progress);
    void ArrangeButtons();
    void Count();

    void OnClickContinue();
    void OnClickReviveCoin();
    void OnClickNextSong();
    void OnClickRetry();
    void OnClickGiveUp();
    void Revive();

    float mRemainTime = 5; ///< seconds
    int shownSeconds = 6;
    bool waits = false; ///< for the end of the break
};
