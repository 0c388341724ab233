#include "app/HomeScene.h"

#include "content/Balls.h"
#include "content/DailySongs.h"
#include "content/Localize.h"
#include "content/PlaySong.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "core/Settings.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "engine/object/Scenes.h"
#include "music/AudioManager.h"
#include "ui/HintBoxWnd.h"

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
    TimeEventManager::Instance().AddDailyRefreshEvent(*this);
    Run(CelebrateLevelUp());
}

void HomeScene::OnDestroy() {
    if (TimeEventManager::Exists()) TimeEventManager::Instance().RemoveDailyRefreshEvent(*this);
}

/// Who sits at home at midnight sees the new day's free songs.
void HomeScene::OnDailyRefresh() {
    TimeEventManager::Instance().AddDailyRefreshEvent(*this);
    GameFlowManager::GetDailyFreeSongData();
    Messages::Send(GameEventNames::UnlockSongUI);
}

Routine HomeScene::CelebrateLevelUp() {
    co_await Seconds(1);
    if (!PlayerAccount::HasLevelUp) co_return;
    PlayerAccount::HasLevelUp = false;
    const int level = PlayerAccount::Level;
    if (GameFlowManager::ShowLevelUp(level)) co_return;
    GameFlowManager::PlaySound(GameConfigConstants::Sound_LevelUp);
    HintBoxWnd::Show(Localize::Name("level_up", level));
}
