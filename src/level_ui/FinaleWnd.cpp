#include "level_ui/FinaleWnd.h"

#include "play/GameScene.h"

REGISTER(FinaleWnd)

namespace {
constexpr float countsUp = 0.9f;
} // namespace

void FinaleWnd::OnOpen() {
    const auto game = GameScene::Instance();
    if (!game) return;
    const RunScore& run = game->run.score;
    CanvasLayer = UILayer::Main; // the result covers it
    const int best = game->level.song->BestOf(game->level.mode);
    Show(run.IsFullCombo ? "@full_combo" : best > 0 && run.Score > best ? "@new_best" : "@well_done", run.Score);
}

void FinaleWnd::Show(const char* text, int points) {
    words->text = text;
    Tween::To(*score, score->value, points, countsUp);
}

void FinaleWnd::ShowSample() { Show("@full_combo", 104052940); }
