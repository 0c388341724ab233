#include "side/LanternWnd.h"

#include "core/Messages.h"
#include "engine/render/Screen.h"
#include "side/SideRoads.h"

REGISTER(LanternWnd)

void LanternWnd::OnOpen() {
    auto range = LanternRange::Instance();
    btnBefore->onClick = [this] { LanternRange::Instance()->ChooseSong(-1), ShowSong(); };
    btnNext->onClick = [this] { LanternRange::Instance()->ChooseSong(1), ShowSong(); };
    btnHand->onClick = [] { LanternRange::Instance()->ChangeHand(); };
    btnHome->onClick = [this] { OnReturnClick(); };
    tapArea->onPress = [](const Pointer&) { LanternRange::Instance()->Play(); };
    pauseBtn->onClick = [] { Messages::LevelPause(); };
    for (size_t i = 0; i < beam.size(); ++i)
        beam[i]->onChanged = [this, i](bool on) {
            if (!on) return;
            LanternRange::Instance()->ChooseBeam(int(i));
            ShowBeam();
        };
    for (auto& number : {ComboNum, scoreText, diamonds}) number->Wanted(0); // figures are written now
    LanternRange::Became.Add(*this, [this](LanternRange::State now) { ShowState(now); });
    LanternRange::Answered.Add(*this, [this](const LanternRun::Answer& answer) { ShowAnswer(answer); });
    if (!range) return;
    ShowSong();
    ShowBeam();
    ShowState(range->state);
}

void LanternWnd::ShowSong() {
    const SongData* song = LanternRange::Instance()->song;
    if (!song) return;
    songName->text = song->Name;
    artist->text = song->Author;
}

void LanternWnd::ShowBeam() {
    const Beam& chosen = LanternRange::Instance()->beam();
    for (size_t i = 0; i < beam.size(); ++i) beam[i]->on = &beams[i] == &chosen;
    beamInfo->text = std::string("@") + chosen.name + "_info";
}

void LanternWnd::ShowState(LanternRange::State now) {
    using enum LanternRange::State;
    choice->SetActive(now == Choosing);
    playing->SetActive(now != Choosing);
    pauseBtn->SetActive(now == Playing || now == Resuming);
    countDown->Stop();
    countDownPanel->SetActive(false);
    if (now == Resuming) countDown = Run(CountDown());
    const LanternRun& run = LanternRange::Instance()->run;
    if (now != Playing || run.lanterns.empty()) return;
    std::array<float, 3> stars{};
    size_t count = 0;
    for (const Lantern& lantern : run.lanterns)
        if (lantern.carries == NoteType::Star && count < stars.size())
            stars[count++] = lantern.time / run.lanterns.back().end;
    progress->Begin(stars, "star");
    lives->Show(run.score.lifeNum, run.score.totalLifeNum);
}

Routine LanternWnd::CountDown() {
    for (countDownText->value = 3; countDownText->value > 0; --countDownText->value) {
        countDownPanel->Play();
        co_await Seconds(1);
    }
}

void LanternWnd::ShowAnswer(const LanternRun::Answer& answer) {
    constexpr int isCombo = 5;
    const LanternRun& run = LanternRange::Instance()->run;
    if (answer.costsLife) lives->Show(run.score.lifeNum, run.score.totalLifeNum);
    if (answer.isMoment) return;
    if (answer.grade != ScoreGrade::None) judgeResultQueue->AddNewJudgment(answer.grade, run.x);
    ComboNum->value = run.score.PerfectCombo;
    if (run.score.PerfectCombo >= isCombo)
        Combo->Play();
    else
        Combo->SetActive(false);
}

void LanternWnd::OnFrame() {
    auto range = LanternRange::Instance();
    if (!range) return;
    btnStart->usable = range->IsReady();
    const LanternRun& run = range->run;
    const int missing = run.score.Score - scoreText->value;
    scoreText->value += missing > 4 ? missing / 4 : missing; // it runs up
    if (missing < 0) scoreText->value = run.score.Score;
    diamonds->value = run.score.DiamondGainCount;
    progress->Show(run.GetProgress(float(range->clock.seconds)), run.score.StarCount);
    Screen::ShowPointer(range->state != LanternRange::State::Playing);
}

void LanternWnd::OnDisable() { Screen::ShowPointer(true); }

void LanternWnd::OnReturnClick() {
    if (playing->active())
        pauseBtn->Click();
    else
        SideRoads::GoBack();
}
