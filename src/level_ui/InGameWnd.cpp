#include "level_ui/InGameWnd.h"

#include "content/Localize.h"
#include "content/PrizeCards.h"
#include "core/DebugSettings.h"
#include "core/Messages.h"
#include "core/Resolution.h"
#include "core/Switches.h"
#include "core/Values.h"
#include "core/Windows.h"
#include "engine/base/Numbers.h"
#include "engine/input/Input.h"
#include "engine/object/Register.h"
#include "engine/render/Screen.h"
#include "engine/time/Time.h"
#include "play/GameScene.h"
#include "services/EventLog.h"
#include "ui/Keyboard.h"

#include <fmt/format.h>

REGISTER(InGameWnd)

namespace {

constexpr float scoreSeconds = 0.3f;
constexpr double heartSeconds = 2;    ///< the hearts stay this long after the last trap
constexpr float buttonsFrom = 0.25f;  ///< all buttons are above this height; 0: middle of the screen, 0.5: its top
constexpr int perfectsToHideHint = 5; ///< perfect landings in a row
constexpr float hintProgress = 0.1f;  ///< a new run shows the steering hint up to this progress, 0 to 1
STORED(bool, hasSeenHearts, "HeartsShown", false);

} // namespace

void InGameWnd::OnOpen() {
    Listen();
    btnPause->onClick = [] { Messages::LevelPause(); };
    countDownPanel->btnSkip->onClick = [] { Performance::Instance()->Continue(); };
    for (const char* size : {"title", "score"}) { // creates the digits now, so that the run doesn't stutter
        comboCount->style = size;
        comboCount->ContentSize(0);
    }
    multiplierText->ContentSize(0);
    auto game = GameScene::Instance();
    if (!game) return;
    progress->SetMarks(game->run.starProgress, SongData::PrizeIcon(game->run.round.mode));
    ShowRound();
    EventLog::AddForSong("show_IngameWnd", game->level.song->SongId, {{"scene", game->level.world}});
}

void InGameWnd::Listen() {
    Messages::LevelUpdateText.Add(*this, [this](int score) { UpdateScoreText(score); });
    Messages::LevelReduceHp.Add(*this, [this](int left, int total) {
        const bool isFall = left == 0 && lives->remaining != 1; // a trap takes one life, a fall takes the rest
        if (isFall)
            lives->remaining = 0; // the hearts stay lit until the revive
        else
            lives->Show(left, total);
    });
    Messages::LevelRoundTransition.Add(*this, [this](int round) {
        ShowRound();
        roundText->text = Localize::Text("round", round);
        roundBanner->Play();
    });
    Messages::EndLessSpeedBannerMove.Add(*this, [this](float) { ShowRound(); });
    GameScene::Landed.Add(*this,
                          [this](const GameScene& game, const Landing& landing) { ShowLanding(game.run, landing); });
    Performance::StateChanged.Add(*this, [this](Performance::State now, Performance::State) { ShowState(now); });
}

void InGameWnd::ShowState(Performance::State now) {
    if (now == Performance::State::Finishing) { // makes room for FinaleWnd
        comboDisplay->SetActive(false);
        Fade(0);
    }
    const bool isCountingDown = now == Performance::State::Resuming;
    btnPause->SetActive(now == Performance::State::Playing || isCountingDown);
    scoreText->SetActive(now != Performance::State::Paused);
    if (!isCountingDown) return countDownPanel->End();
    needsFinger = true;
    missAllScreen->SetActive(false);
    comboDisplay->SetActive(false); // the countdown takes its place
    countDownPanel->Begin();
}

void InGameWnd::OnActive() {
    missAllScreen->SetActive(false);
    Fade(1);
}

/// Hides everything: windows that open on top show their own numbers.
void InGameWnd::OnInactive() { Fade(0); }

void InGameWnd::OnEnable() { Resolution::SetForLevels(); }
void InGameWnd::OnDisable() {
    Resolution::Set(100);
    Screen::ShowPointer(true);
}

void InGameWnd::OnBack() {
    if (btnPause->isShown()) btnPause->Click();
}

void InGameWnd::UpdateScoreText(int score) { Tween::To(*scoreText, scoreText->value, score, scoreSeconds); }

void InGameWnd::ShowLanding(const LevelRun& run, const Landing& landing) {
    if (landing.grade != ScoreGrade::None) {
        needsFinger = false;
        judgeResultQueue->AddNewJudgment(landing.grade);
    }
    if (landing.result == BlockHitResult::Dead) missAllScreen->Play();
    ShowCombo(run.score.combo);
    ShowCard(run.score.Landings());
}

/// Shows the combo once it reaches five perfect landings. It gets larger when it starts to multiply the points, and
/// sinks and fades when it breaks.
void InGameWnd::ShowCombo(int combo) {
    constexpr int minCombo = 5;
    const bool hadCombo = std::exchange(hasCombo, combo >= minCombo);
    if (!hasCombo && !hadCombo) return;
    if (hasCombo != hadCombo) comboDisplay->motion = hasCombo ? "combo" : "combo-lost";
    comboDisplay->Play();
    if (!hasCombo) return;
    comboCount->value = combo;
    const int multiplier = RunScore{.combo = combo}.Multiplier();
    if (multiplier == std::exchange(multiplierText->value, multiplier)) return;
    comboCount->style = multiplier > 1 ? "score" : "title";
    comboWord->SetActive(multiplier > 1);
    if (multiplier > 1) multiple->Play();
}

void InGameWnd::ShowCard(int landings) {
    if (!Switches::Now().prizeCardFeature) return;
    const int previous = std::exchange(cardCount->value, PrizeCards::landings + landings);
    if (cardCount->value >= PrizeCards::landingsPerCard)
        card->SetActive(false);
    else if (cardCount->value != previous)
        card->Play();
}

void InGameWnd::ShowRound() {
    auto game = GameScene::Instance();
    endlessProgress->SetActive(game->run.round.mode == SongData::Endless);
    endlessProgress->text = Format("{0}  ×{1:0.##}", Localize::Text("round", game->run.round.number + 1),
                                   Performance::Instance()->clock.speed);
}

void InGameWnd::OnFrame() {
    auto game = GameScene::Instance();
    if (!game) return;
    const LevelRun& run = game->run;
    const float runProgress = game->GetProgress();
    progress->Show(runProgress, run.score.stars, run.Ball(Performance::Instance()->now()).position);
    progress->UpdateColours();
    comboCount->colour = RunProgress::RoadLight();
    if (run.CanLoseLives()) heartsUntil = Time::game + heartSeconds;
    lives->object().SetActive(Time::game < heartsUntil);
    if (run.CanLoseLives() && !hasSeenHearts) {
        hasSeenHearts = true;
        Windows::TipsWnd.Open("@tip_hearts");
    }
    hiddenBall->SetActive(run.round.hiddenBall > 0 && run.score.foundBall == 0);

    const auto pointers = Input::Pointing();
    const bool steersByFinger = Keyboard::LastInput() == Keyboard::InputKind::Finger;
    const bool isTouched = !Input::Fingers().empty() || (run.HasSteered() && !steersByFinger);
    const bool isPlaying = Performance::Instance()->IsPlaying(), isRunning = isPlaying || countDownPanel->isCounting();
    if (isTouched) needsFinger = false;
    // hides the mouse pointer while the player steers; all buttons are above the road
    const bool isSteering =
        !pointers.empty() && Canvas::ToUnits(pointers[0].position).y < buttonsFrom * Canvas::Size().y;
    Screen::ShowPointer(!isSteering || !isPlaying);
    // endless runs show no hint, because players know how to steer by then, and the speed is shown in its place
    const bool isLearning =
        run.round.mode != SongData::Endless && runProgress <= hintProgress && run.score.combo < perfectsToHideHint;
    // one hint at a time is enough
    const bool needsHint = !isTouched && (needsFinger || isLearning) && !WindowRegistry::Find(Windows::TipsWnd);
    steeringHint->SetActive(isRunning && needsHint && !DebugSettings::steersItself);
}

void InGameWnd::ShowSample() {
    scoring->SetActive(true);
    lives->object().SetActive(true);
    lives->Show(6, 6);
    lives->Show(5, 6);
    progress->SetMarks({0.34f, 0.68f, 1}, "star");
    progress->Show(0.52f, 1);
    UpdateScoreText(104052940);
    ShowCombo(1499);
    ShowCombo(1500);
    judgeResultQueue->AddNewJudgment(ScoreGrade::PERFECTPLUS);
    SetEnabled(false); // otherwise a run in the background would replace the sample's stars
}
