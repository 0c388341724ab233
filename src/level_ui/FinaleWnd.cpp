/*
 * Chooses the words for a finished run and counts its score up from the value on display.
 */
#include "level_ui/FinaleWnd.h"

#include "data/SongRecord.h"
#include "engine/object/Register.h"
#include "play/GameScene.h"
#include "ui/UIBadgeTip.h"

REGISTER(FinaleWnd)

namespace {
constexpr float countSeconds = 0.9f;
} // namespace

void FinaleWnd::OnOpen() {
    const auto game = GameScene::Instance();
    if (!game) return;
    const RunScore& run = game->run.score;
    layer = UILayer::Main; // lets the result open on top
    SongData& song = *game->level.song;
    // A first full combo is announced by the badge tip, so the words go to the best score or the
    // plain praise instead.
    const bool isFirst = run.isFullCombo && game->level.mode != SongData::Endless && !RecordOf(song).hasFullCombo;
    if (isFirst) UIRoot::Instance().BadgeTip()->Show(song.Name);
    const int best = RecordOf(song).best(game->level.mode);
    // Needs the record from before this run. A best of 0 doesn't count as one to beat.
    const bool isBest = best > 0 && run.total > best;
    Show(run.isFullCombo && !isFirst ? "@full_combo" : isBest ? "@new_best" : "@well_done", run.total);
}

void FinaleWnd::Show(const char* text, int total) {
    words->text = text;
    Tween::To(*score, score->value, total, countSeconds);
}

void FinaleWnd::ShowSample() { Show("@full_combo", 104052940); }
