#include "level_ui/PauseWnd.h"

#include "content/PlaySong.h"
#include "core/GameContext.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "core/Progress.h"
#include "home/EnterGame.h"
#include "services/AnalyticHelper.h"

REGISTER(PauseWnd)

void PauseWnd::OnOpen() {
    btnContinue->onClick = [this] { Continue(); };
    btnRestart->onClick = [this] { Restart(); };
    btnBack->onClick = [this] { Leave(); };
    btnBack->SetActive(GameContext::Gamestate != GameState::INGOLD);
    if (const SongData* song = GameContext::PlaySong) AnalyticHelper::SendSongEvent("show_PauseWnd", song->SongId);
    Rise();
}

bool PauseWnd::OnReturnClick() {
    Continue();
    return true;
}

void PauseWnd::Continue() {
    Close();
    Messages::Send(GameEventNames::LevelResume);
}

void PauseWnd::Restart() {
    Close();
    Messages::Send(GameEventNames::LevelRePlay, 0);
}

/// What was earned so far is paid by the result. The first run of all has none.
void PauseWnd::Leave() {
    if (!GameContext::IsNeedTutorial()) {
        Close();
        return Messages::Send(GameEventNames::LevelGameOverDirectly);
    }
    if (GameContext::FirstTutorial != 1) {
        GameContext::NeedTutorial = 0;
        GameContext::FirstTutorial = 0;
    }
    GameFlowManager::GoHome();
}
