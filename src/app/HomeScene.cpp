#include "app/HomeScene.h"

#include "content/Collection.h"
#include "content/DailySongs.h"
#include "content/Songs.h"
#include "core/Daily.h"
#include "core/GameContext.h"
#include "core/GameNames.h"
#include "core/Messages.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "engine/object/Scenes.h"
#include "events/DailyTasks.h"
#include "side/SideRoads.h"

REGISTER(HomeScene)

void HomeScene::OnStart() {
    DailyTasks::Instance(); // counts from now on, wherever the player goes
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
    if (SideRoads::HasComeBack()) Windows::Open("ActivityWnd");
    Windows::ShowLoading(false);
    Daily::Begins.Add(*this, [] { // who sits at home at midnight sees the new day's free songs
        DailySongs::Today();
        Messages::UnlockSongUI();
    });
}
