#include "level_ui/InGameWnd.h"

#include "content/Localize.h"
#include "content/PlaySong.h"
#include "core/DebugSettings.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "core/Progress.h"
#include "core/Resolution.h"
#include "engine/base/Numbers.h"
#include "engine/input/Input.h"
#include "engine/object/Scenes.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "play/GameScene.h"
#include "services/AnalyticHelper.h"

REGISTER(InGameWnd)

namespace {

constexpr float scoreRuns = 0.3f;
constexpr float isLearning = 0.1f; ///< so much of the song asks for the finger whenever it is away

} // namespace

void InGameWnd::OnOpen() {
    WinStyle = HideResources;
    Listen();
    pauseBtn->onClick = [] { Messages::Send(GameEventNames::LevelPause); };
    scoring->SetActive(!GameContext::IsNeedTutorial());
    for (const char* size : {"title", "score"}) { // figures are written now, not while the song plays
        ComboNum->style = size;
        ComboNum->Wanted(0);
    }
    ScoreMultipleTxt->Wanted(0);
    auto game = GameScene::Instance();
    if (!game) return;
    progress->Begin(game->run.starValue, SongData::PrizeIcon(game->run.round.IsHard));
    ShowRound();
    if (const SongData* song = GameContext::PlaySong)
        AnalyticHelper::SendSongEvent("show_IngameWnd", song->SongId, {{"scene", song->Scene}});
}

void InGameWnd::Listen() {
    using namespace GameEventNames;
    Messages::Listen(*this, LevelUpdateText, [this](int score) { UpdateScoreText(score); });
    Messages::Listen(*this, LevelPopText, [this](const std::string& text) { ShowText(text); });
    Messages::Listen(*this, LevelReduceHp, [this](const std::string& text) { lives->RefreshHp(text); });
    Messages::Listen(*this, LevelActivePauseBtn, [this](bool on) {
        pauseBtn->SetActive(on);
        countDown->Stop();
        countDownPanel->SetActive(false);
    });
    Messages::Listen(*this, LevelPause, [this] { PauseEvent(); });
    Messages::Listen(*this, LevelResume, [this] { ShowCountDown(); });
    Messages::Listen(*this, LevelRoundTransition, [this](int round) {
        ShowRound();
        TextRound->text = Localize::Name("round", round);
        roundAni->Play();
    });
    Messages::Listen(*this, EndLessSpeedBannerMove, [this] { ShowRound(); });
}

void InGameWnd::Active() {
    missAllScreen->SetActive(false);
    Fade(1);
}

/// Whatever covers the level has numbers of its own.
void InGameWnd::Deactive() { Fade(0); }

void InGameWnd::OnEnable() { GameFlowManager::SetLowResolution(80); }
void InGameWnd::OnDisable() {
    GameFlowManager::SetLowResolution(100);
    Screen::ShowPointer(true);
}

bool InGameWnd::OnReturnClick() {
    if (pauseBtn->shown()) pauseBtn->Click();
    return true;
}

void InGameWnd::UpdateScoreText(int score) { Tween::To(*scoreText, scoreText->value, score, scoreRuns); }

/// "24_PERFECT": the combo, and the judgement of the landing.
void InGameWnd::ShowText(std::string_view text) {
    const size_t split = text.find('_');
    if (split == text.npos) return;
    const auto word = text.substr(split + 1);
    const int combo = Numbers::Read<int>(text.substr(0, split)).value_or(0);
    if (!camera) camera = Scenes::Any<Camera>(); // a search that no landing has time for
    if (auto grade = Names::Find<ScoreGrade>(word)) {
        const BallHop& hop = GameScene::Instance()->run.hop;
        const bool isRound = hop.kind == BallHop::Kind::Screw; // its toX is the spiral's axis
        const float next = isRound ? hop.At(hop.LandTime(), 0).position.x : hop.toX;
        judgeResultQueue->AddNewJudgment(*grade, next - camera->object().position.x);
    }
    if (word == "MISS") {
        missAllScreen->motion = lives->mCurLife > 0 ? "miss" : "breathe";
        missAllScreen->Play();
    }
    ShowCombo(combo);
}

/// A few perfect landings are no news yet. Then there is a small number, and a large one as soon as it multiplies the
/// points. When the row breaks, its number falls away.
void InGameWnd::ShowCombo(int combo) {
    constexpr int isCombo = 5;
    const bool before = std::exchange(hasCombo, combo >= isCombo);
    if (!hasCombo && !before) return;
    if (hasCombo != before) Combo->motion = hasCombo ? "combo" : "combo-lost";
    Combo->Play();
    if (!hasCombo) return;
    ComboNum->value = combo;
    const int times = RunScore{.PerfectCombo = combo}.ScoreMultiple();
    if (times == std::exchange(ScoreMultipleTxt->value, times)) return;
    ComboNum->style = times > 1 ? "score" : "title";
    comboWord->SetActive(times > 1);
    if (times > 1) multiple->Play();
}

void InGameWnd::PauseEvent() {
    countDown->Stop();
    countDownPanel->SetActive(false);
    pauseBtn->SetActive(false);
    scoreText->SetActive(false);
}

void InGameWnd::ShowCountDown() {
    scoreText->SetActive(true);
    pauseBtn->SetActive(true);
    asksForFinger = true;
    Combo->SetActive(false); // the countdown takes its place
    countDown->Stop();
    countDown = Run(CountDown());
}

Routine InGameWnd::CountDown() {
    for (countDownText->value = 3; countDownText->value > 0; --countDownText->value) {
        countDownPanel->Play();
        co_await Seconds(1);
    }
    countDownPanel->SetActive(false);
}

void InGameWnd::ShowRound() {
    auto game = GameScene::Instance();
    endlessProgress->SetActive(game->run.round.IsHard == GameScene::Endless);
    endlessProgress->text =
        fmt::format("{}  ×{:.2f}", Localize::Name("round", game->run.round.round + 1), game->mPassedTime.speed);
}

void InGameWnd::OnFrame() {
    auto game = GameScene::Instance();
    if (!game) return;
    const LevelRun& run = game->run;
    const float way = game->GetProgress();
    progress->Show(way, run.score.StarCount);
    DiscoverBall->SetActive(run.round.discoverId > 0 && run.score.DiscoverBallId == 0);

    const bool isTouched = !Input::Fingers().empty(), runs = game->IsPlaying() || countDown;
    if (isTouched) asksForFinger = false;
    Screen::ShowPointer(!isTouched || !game->IsPlaying()); // who steers looks at the ball
    UpPausePanel->SetActive(runs && !isTouched && (asksForFinger || way <= isLearning) &&
                            !DebugSettings::isCheatInGame);
}

void InGameWnd::ShowSample() {
    scoring->SetActive(true);
    lives->RefreshHp("3/3");
    lives->RefreshHp("2/3");
    progress->Begin({0.34f, 0.68f, 1}, "star");
    progress->Show(0.52f, 1);
    UpdateScoreText(12480);
    ShowText("23_PERFECT");
    ShowText("24_PERFECTPLUS");
}
