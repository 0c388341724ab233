/*
 * Fills in the parts of the result page that go beyond ResultPage: landings, rank, medal and the
 * next ball. ShowExtras first shows the ball's bar without the stars of this run, and ShowNewStars
 * later adds them, with a movement or at once. The medal pops only for a first full combo.
 */
#include "level_ui/SettlementWndNew.h"

#include "engine/object/Register.h"
#include "ui/HintBoxWnd.h"

REGISTER(SettlementWndNew)

void SettlementWndNew::ShowExtras() {
    btnFullCombo->onClick = [] { HintBoxWnd::Show("@full_combo_hint"); };
    rewardCard->onClick = [](const Pointer&) { HintBoxWnd::Show("@result_info"); };
    CountUp(plus, result.score.perfectPlusCount);
    CountUp(perfect, result.score.perfectCount);
    CountUp(good, result.score.goodCount);
    nextBall->Show(result.collectedStars);
    rankPlane->ShowPanel(*result.song, result.mode);
    ShowMedal();
}

/// Shows whether the player has won the medal for a full combo. Runs that ended early don't show a medal that is still
/// to be won. Endless runs have none.
void SettlementWndNew::ShowMedal() {
    const bool isEndless = result.mode == SongData::Endless;
    if (!isEndless && result.grade < 3 && !result.hasFullCombo) {
        extra->SetActive(false);
        // With the medal hidden, equal margins on both sides let the landings use the whole width.
        Rect::Of(*landings)->right = Rect::Of(*landings)->left;
    }
    // A run that broke off doesn't count, even if its score is a full combo so far.
    const bool isNow = result.isFinished && result.score.isFullCombo;
    endlessIcon->SetActive(isEndless);
    btnFullCombo->SetActive(!isEndless);
    btnFullCombo->text = isNow ? "@full_combo" : result.hasFullCombo ? "@won_before" : "@not_won_yet";
    btnFullCombo->colour = btnFullCombo->letters.colour = Style::Colour(isNow                 ? "mint"
                                                                        : result.hasFullCombo ? "white"
                                                                                              : "haze");
}

void SettlementWndNew::ShowNewStars(bool atOnce) {
    // Showing with no stars to come jumps straight to the final state.
    if (atOnce) return nextBall->Show(0);
    nextBall->FillUp();
    if (!result.isFirstFullCombo) return;
    const Motion pop = "combo";
    auto& medal = btnFullCombo->object();
    medal.scale = vec3(pop.scale.at(0));
    medal.ScaleTo(pop.scale.at(1), pop.time.at(0));
    // The second change of size waits for as long as the first one takes, so that they run one
    // after the other.
    medal.ScaleTo(pop.scale.at(2), pop.time.at(1))->Wait(pop.time.at(0));
}
