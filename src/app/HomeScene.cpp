#include "app/HomeScene.h"

#include "content/Collection.h"
#include "content/DailySongs.h"
#include "content/Localize.h"
#include "content/Songs.h"
#include "core/Daily.h"
#include "core/GameContext.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "engine/object/Scenes.h"
#include "music/Sounds.h"
#include "ui/HintBoxWnd.h"

REGISTER(HomeScene)

void HomeScene::OnStart() {
    GameContext::Gamestate = GameState::INHOME;
    GameContext::SelectedTheme = 0;
    if (auto* tutorial = Tutorial::IsAskedFor() ? SongTable::Instance().GetSongBySortId(1) : nullptr) {
        Tutorial::Begin();
        Songs::present = tutorial;
        tutorial->SetUnLock();
        return Scenes::Load(SceneNames::Level);
    }
    Collection::EndTrial();
    Windows::CloseAll();
    Windows::Open("MainUIWnd");
    Windows::ShowLoading(false);
    Daily::Begins.Add(*this, [] { // who sits at home at midnight sees the new day's free songs
        DailySongs::Today();
        Messages::UnlockSongUI();
    });
    Run(CelebrateLevelUp());
}

Routine HomeScene::CelebrateLevelUp() {
    co_await Seconds(1);
    if (!PlayerAccount::HasLevelUp) co_return;
    PlayerAccount::HasLevelUp = false;
    const int level = PlayerAccount::Level;
    if (Songs::ShowLevelUp(level)) co_return;
    Sounds::Play(GameConfigConstants::Sound_LevelUp);
    HintBoxWnd::Show(Localize::Name("level_up", level));
}
