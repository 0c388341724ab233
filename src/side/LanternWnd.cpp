/*
 * Links the widgets of the lantern range to the range itself. OnOpen wires the buttons and
 * subscribes to two events: a change of the performance's state picks the panel to show, and a
 * judged lantern updates score, lives, diamonds and combo. Values that depend on the clock, such
 * as fever and progress, are read again in every frame. ShowEnd has to come after the last state
 * change, because ShowState hides the result panel.
 */
#include "side/LanternWnd.h"

#include "content/Localize.h"
#include "core/Messages.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Style.h"
#include "level_ui/InputHint.h"
#include "side/LanternView.h"
#include "side/SideRoads.h"

#include <fmt/format.h>

REGISTER(LanternWnd)

void LanternWnd::OnOpen() {
    // create the digits of these numbers now, so that the run doesn't stutter
    for (auto& number : {comboCount, scoreText, diamonds}) number->ContentSize(0);
    btnHome->onClick = btnBack->onClick = [] { SideRoads::GoBack(); };
    btnPause->onClick = [] { Messages::LevelPause(); };
    range = LanternRange::Instance();
    // Without a range, home, back and pause are still wired, but nothing below is. OnFrame makes
    // the same test.
    if (!range) return;
    const auto choose = [this](int step) {
        range->ChooseSong(step);
        ShowSong();
    };
    btnBefore->onClick = [choose] { choose(-1); };
    btnNext->onClick = [choose] { choose(1); };
    btnHand->onClick = [this] { range->SwitchHands(); };
    tapArea->onPress = [this](const Pointer&) { range->Play(); };
    btnAgain->onClick = [this] { range->Play(); };
    // The handler also calls ShowBeam when a toggle goes off. Tapping the chosen beam therefore
    // leaves the choice as it was, and ShowBeam switches its toggle back on.
    for (size_t i = 0; i < beam.size(); ++i)
        beam[i]->onChanged = [this, i](bool on) {
            if (on) range->ChooseBeam(int(i));
            ShowBeam();
        };
    Performance::StateChanged.Add(*this, [this](Performance::State now, Performance::State) { ShowState(now); });
    LanternRange::Judged.Add(*this, [this](const LanternRun::Outcome& outcome) { ShowOutcome(outcome); });
    countDownPanel->btnSkip->onClick = [] { Performance::Instance()->Continue(); };
    ShowSong();
    ShowBeam();
}

void LanternWnd::ShowSong() {
    const SongData* song = range->song;
    if (!song) return;
    songName->text = song->Name;
    artist->text = song->Author;
}

void LanternWnd::ShowBeam() {
    const Beam& chosen = range->beam();
    // Compares addresses, so `beam()` has to return a reference into `beams`, and the toggles must
    // be in the same order. With a copy, no toggle would be on.
    for (size_t i = 0; i < beam.size(); ++i) beam[i]->on = &beams[i] == &chosen;
    beamInfo->text = std::string("@") + chosen.name + "_info";
}

void LanternWnd::ShowState(Performance::State now) {
    using enum Performance::State;
    choice->SetActive(now == Waiting);
    playing->SetActive(now != Waiting);
    ended->SetActive(false);
    btnPause->SetActive(now == Playing || now == Resuming);
    now == Resuming ? countDownPanel->Begin() : countDownPanel->End();
    const LanternRun& run = range->run;
    // The rest sets up the counters for playing. The test for an empty run also protects `back()`
    // below.
    if (now != Playing || run.lanterns.empty()) return;
    std::array<float, 3> stars{};
    size_t count = 0;
    // A mark is a fraction of the run: a star at time 30 in a run that ends at 120 gives 0.25.
    // Stars after the third are ignored, and unused places stay 0.
    for (const Lantern& lantern : run.lanterns)
        if (lantern.carries == NoteType::Star && count < stars.size())
            stars[count++] = lantern.time / run.lanterns.back().end;
    progress->SetMarks(stars, "star");
    Tween::To(*scoreText, scoreText->value, run.score.total, 0.3f);
    lives->Show(run.score.lives, run.score.maxLives);
    ShowDiamonds(run.score.diamonds);
    // The clock is below 0 during the lead-in. Going on after a later pause doesn't show the
    // song's name again.
    if (Performance::Instance()->now() >= 0) return;
    playedSong->object().Get<Text>()->text = range->song->Name;
    playedSong->Play();
}

void LanternWnd::ShowOutcome(const LanternRun::Outcome& outcome) {
    constexpr int comboFrom = 5;
    const LanternRun& run = range->run;
    // Starts from the number on screen, so hits in quick succession don't make the score jump.
    Tween::To(*scoreText, scoreText->value, run.score.total, 0.3f);
    if (run.InFever(Performance::Instance()->now())) scoreText->object().Get<Pop>()->Play();
    ShowDiamonds(run.score.diamonds);
    if (outcome.costsLife) lives->Show(run.score.lives, run.score.maxLives);
    if (outcome.grade != ScoreGrade::None) ShowWord(outcome.grade);
    // Moments of light stop here, so they neither replay the combo display nor hide it.
    if (outcome.isMoment) return;
    comboCount->value = run.score.combo;
    if (run.score.combo >= comboFrom)
        comboDisplay->Play();
    else
        comboDisplay->SetActive(false);
}

/// Shows the word for a lantern below the figure, but always within the playfield.
void LanternWnd::ShowWord(ScoreGrade grade) {
    constexpr float widestWord = 360;
    // The middle of the word may move by half of the width that is left over. In a column of 1000
    // units, x stays between -320 and 320.
    const float room = (Style::Length("column") - widestWord) / 2;
    const vec3 figure(range->run.x, 0, 0);
    const float x = Canvas::ToUnits(vec2(Camera::Main()->ToScreen(figure))).x;
    judgeResultQueue->object().position.x = glm::clamp(x, -room, room);
    judgeResultQueue->AddNewJudgment(grade);
}

void LanternWnd::ShowDiamonds(int found) {
    // Stores the new count and compares it with the old one: 3 found after 2 shows "+1". When a
    // new run sets the count back, the difference is negative and nothing pops up.
    const int more = found - std::exchange(diamonds->value, found);
    if (more <= 0) return;
    gainedText->object().Get<Text>()->text = fmt::format("+{}", more);
    gainedText->Play();
}

/// Shows the result. The sky stays in view behind it, full of the lanterns that the player has lit.
void LanternWnd::ShowEnd(const RunScore& score, int bestBefore) {
    const bool isBest = SideRoads::IsNewBest(score.total, bestBefore);
    const int diamondsWon = score.WithDiamondBuff(score.diamonds);
    playing->SetActive(false);
    ended->SetActive(true);
    for (size_t i = 0; i < star.size(); ++i) star[i]->Show("star", int(i) < score.stars);
    // The line stays hidden if there was no earlier result, even when this score counts as a new
    // best.
    best->SetActive(bestBefore > 0);
    best->text = isBest ? Localize::Text("new_best") : Localize::Text("best") + " " + Format("{0:#,0}", bestBefore);
    best->colour = Style::Colour(isBest ? "gold" : "mist");
    points->text = Format("{0:#,0}", score.total);
    brought->text = diamondsWon > 0 ? Localize::Text("lanterns_brought", diamondsWon) : "";
}

void LanternWnd::OnFrame() {
    if (!range) return;
    btnStart->usable = range->IsReady();
    const bool isDownloading = range->IsDownloading();
    btnStart->object().Get<InputHint>()->SetEnabled(!isDownloading);
    if (isDownloading) btnStart->text = "@loading";
    const LanternRun& run = range->run;
    const float now = Performance::Instance()->now();
    const float pointFactor = run.PointFactor({}, now);
    doubleScoreTips->SetActive(pointFactor > 1);
    if (pointFactor > 1) doubleScoreTips->object().Below<Text>()->text = fmt::format("×{}", pointFactor);
    fever->value = run.FeverMeter(now);
    fever->SetActive(fever->value > 0);
    progress->Show(run.GetProgress(now), run.score.stars, vec3(run.x, LanternView::stringHeight + 1, 0));
    progress->UpdateColours();
    comboCount->colour = RunProgress::RoadLight();
    Screen::ShowPointer(!Performance::Instance()->IsPlaying());
}

// OnFrame hides the pointer during play, so closing the window in the middle of a run would
// otherwise leave it hidden.
void LanternWnd::OnDisable() { Screen::ShowPointer(true); }

void LanternWnd::OnBack() { (playing->isActive() ? btnPause : btnHome)->Click(); }

void LanternWnd::ShowSample() {
    songName->text = "Harbour of Lamps";
    artist->text = "Ilo Senn";
    beam[0]->on = true;
    beamInfo->text = "@beam_calm_info";
    const bool plays = SampleState() == "playing";
    choice->SetActive(!plays);
    playing->SetActive(plays);
    lives->Show(2, 3);
    progress->SetMarks({0.3f, 0.6f, 1}, "star");
    progress->Show(0.4f, 1);
    fever->value = 0.6f;
    scoreText->value = 104052940;
    ShowDiamonds(150);
    doubleScoreTips->SetActive(true);
    // For "ended", `plays` is false, so the choice panel was switched on above. ShowEnd doesn't
    // touch that panel, so it has to be hidden here.
    if (SampleState() != "ended") return;
    choice->SetActive(false);
    RunScore score;
    score.total = 104052940;
    score.stars = 2;
    score.diamonds = 150;
    ShowEnd(score, 98765432);
}
