#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Touch.h"
#include "level_ui/JudgeResultQueue.h"
#include "level_ui/LifeRow.h"
#include "level_ui/RunProgress.h"
#include "side/LanternRange.h"
#include "ui/CountDownPanel.h"
#include "ui/NumberText.h"
#include "ui/WindowBase.h"

/// The window of the lantern range. First, players choose a song, a beam and a hand. Then the window shows their lives
/// and score, and at the end the result.
class LanternWnd final : public WindowBase<LanternWnd> {
public:
    // before the run
    Ref<SceneObject> choice;
    Ref<Text> songName, artist, beamInfo;
    Ref<Button> btnBefore, btnNext, btnHand, btnHome, btnStart;
    Ref<Touch> tapArea;
    std::array<Ref<Toggle>, 3> beam;

    // during the run
    Ref<SceneObject> playing;
    Ref<Pop> playedSong; ///< shown at the start of the run
    Ref<LifeRow> lives;
    Ref<NumberText> scoreText, diamonds;
    Ref<RunProgress> progress;
    Ref<Progress> fever; ///< fills up until a fever starts, then empties
    Ref<Button> btnPause;
    Ref<JudgeResultQueue> judgeResultQueue;
    Ref<Pop> comboDisplay;
    Ref<Pop> doubleScoreTips; ///< shown while lanterns score more points than usual
    Ref<Pop> gainedText;      ///< "+1", rising towards the diamond counter
    Ref<CountDownPanel> countDownPanel;
    Ref<NumberText> comboCount;

    // after the run
    Ref<SceneObject> ended;
    std::array<Ref<UIPrize>, 3> star;
    Ref<Text> best, points, brought;
    Ref<Button> btnAgain, btnBack;
    FIELDS(choice, songName, artist, beamInfo, btnBefore, btnNext, btnHand, btnHome, btnStart, tapArea, beam, playing,
           playedSong, lives, scoreText, diamonds, progress, fever, btnPause, judgeResultQueue, comboDisplay,
           doubleScoreTips, gainedText, countDownPanel, comboCount, ended, star, best, points, brought, btnAgain,
           btnBack)

    void ShowEnd(const RunScore& score, int bestBefore);

protected:
    void OnOpen() override;
    void OnBack() override;
    void OnFrame() override;
    void OnDisable() override;
    void ShowSample() override;

private:
    void ShowSong();
    void ShowBeam();
    void ShowState(Performance::State now);
    void ShowOutcome(const LanternRun::Outcome& outcome);
    void ShowWord(ScoreGrade grade);
    void ShowDiamonds(int found);

    Ref<LanternRange> range;
};
