#include "app/HomeScene.h"

#include "content/Balls.h"
#include "content/PlaySong.h"
#include "core/GameNames.h"
#include "core/Settings.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "engine/object/Scenes.h"

REGISTER(HomeScene)

void HomeScene::OnStart() {
    GameContext::Gamestate = GameState::INHOME;
    GameContext::SelectedTheme = 0;
    if (auto* tutorial = GameContext::IsNeedTutorial() ? SongTable::Instance().GetSongBySortId(1) : nullptr) {
        GameContext::PlaySong = tutorial;
        tutorial->SetUnLock();
        return Scenes::Load(SceneNames::Level);
    }
    GameFlowManager::TryWeaponOver();
    Windows::CloseAll();
    Windows::Open("MainUIWnd");
    GameFlowManager::ShowLoading(false);
    Run(CelebrateLevelUp());
}

Routine HomeScene::CelebrateLevelUp() {
    co_await Seconds(1);
    if (!PlayerAccount::HasLevelUp) co_return;
    PlayerAccount::HasLevelUp = false;
    GameFlowManager::ShowLevelUp(PlayerAccount::Level);
}
