#pragma once
#include "engine/ui/Button.h"
#include "level_ui/JudgeResultQueue.h"
#include "level_ui/LifeRow.h"
#include "level_ui/RunProgress.h"
#include "play/GameScene.h"
#include "ui/CountDownPanel.h"
#include "ui/NumberText.h"
#include "ui/WindowBase.h"

/// Shows score, lives, combo and progress during a run, and has the pause button.
class InGameWnd final : public WindowBase<InGameWnd> {
public:
    Ref<SceneObject> scoring; ///< score and progress
    Ref<NumberText> scoreText;
    Ref<RunProgress> progress;
    Maybe<Text> endlessProgress;
    Ref<LifeRow> lives;
    Ref<Button> btnPause;
    Maybe<SceneObject> hiddenBall; ///< shown while there is a new ball on the road

    Ref<Pop> card; ///< progress of the prize card, hidden once it is full
    Ref<NumberText> cardCount;

    Ref<Pop> comboDisplay, multiple;
    Ref<NumberText> comboCount, multiplierText;
    Ref<SceneObject> comboWord;
    Ref<JudgeResultQueue> judgeResultQueue;
    Ref<Pop> missAllScreen;

    Ref<SceneObject> steeringHint;
    Ref<CountDownPanel> countDownPanel;
    Ref<Pop> roundBanner;
    Ref<Text> roundText;
    FIELDS(scoring, scoreText, progress, endlessProgress, lives, btnPause, hiddenBall, card, cardCount, comboDisplay,
           multiple, comboCount, multiplierText, comboWord, judgeResultQueue, missAllScreen, steeringHint,
           countDownPanel, roundBanner, roundText)

protected:
    void OnOpen() override;
    void OnActive() override;
    void OnInactive() override;
    void OnBack() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void ShowSample() override;

private:
    void Listen();
    void UpdateScoreText(int score);
    void ShowLanding(const LevelRun& run, const Landing& landing);
    void ShowState(Performance::State now);
    void ShowCombo(int combo);
    void ShowCard(int landings);
    void ShowRound();

    bool needsFinger = false; ///< true from the start of a countdown until the next touch or landing
    bool hasCombo = false;
    double heartsUntil = 0; ///< value of `Time::game` when the hearts disappear
};
