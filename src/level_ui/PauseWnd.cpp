#include "level_ui/PauseWnd.h"

#include "content/Localize.h"
#include "content/Songs.h"
#include "core/Messages.h"
#include "core/Tutorial.h"
#include "engine/object/Register.h"
#include "flow/GameFlowManager.h"
#include "play/GameScene.h"
#include "services/EventLog.h"

REGISTER(PauseWnd)
const auto Windows::PauseWnd = ::PauseWnd::Name();

void PauseWnd::OnOpen() {
    closesOnOutsideTouch = false;
    btnContinue->onClick = [this] { Continue(); };
    btnRestart->onClick = [this] { Restart(); };
    btnBack->onClick = [this] { Leave(); };
    const auto game = GameScene::Instance();
    if (game && !game->level.isSideRoad) info->text = Localize::Text("pause_song", game->level.song->Name);
    if (info->preferredWidth() > info->rect().size().x) info->text = "@pause_info"; // the name is too long
    EventLog::AddForSong("show_PauseWnd", game ? game->level.song->SongId : *Songs::lastPlayed);
}

void PauseWnd::OnBack() { Continue(); }

void PauseWnd::Continue() {
    Close();
    Messages::LevelResume();
}

void PauseWnd::Restart() {
    Close();
    Messages::LevelRePlay(Replay::AsBefore);
}

/// Ends the run and shows its result. Players who leave the tutorial before its first star already know the game, so
/// they go straight home.
void PauseWnd::Leave() {
    const auto game = GameScene::Instance();
    if (Tutorial::IsUnfinished() && (!game || game->run.score.stars == 0)) {
        if (GameFlowManager::GoHome()) Tutorial::Skip();
        return;
    }
    Close();
    Messages::LevelGameOverDirectly();
}
