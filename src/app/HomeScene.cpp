/*
 * Runs when the home scene starts. A due tutorial leaves for the level scene before any home
 * window opens. Otherwise this ends a loan, closes old windows, opens the main one and then the
 * window that the scene was given, if there is one.
 */
#include "app/HomeScene.h"

#include "content/Collection.h"
#include "content/DailySongs.h"
#include "core/Daily.h"
#include "core/GameState.h"
#include "core/Messages.h"
#include "core/SceneNames.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "engine/object/Register.h"
#include "engine/object/Scenes.h"
#include "home/MainUIWnd.h"
#include "play/Entry.h"
#include "services/OpenAdManager.h"
#include "ui/ThemeImage.h"

REGISTER(HomeScene)

void HomeScene::OnStart() {
    gameState = GameState::Home;
    ThemeImage::shownGroup = 0;
    // Without a song of sort id 1 the pointer is null, and the home screen opens as usual.
    if (auto* tutorial = Tutorial::IsDue() ? SongTable::Instance().FindBySortId(1) : nullptr) {
        Tutorial::Begin();
        tutorial->SetUnlocked();
        return Scenes::Load(SceneNames::level, Entry{.song = tutorial});
    }
    Collection::EndLoan();
    // Keep the hint, which may explain why the player is back.
    Windows::CloseAll({Windows::HintBoxWnd, Windows::BannerBgWnd});
    MainUIWnd::Open();
    if (const auto* window = Scenes::Given<Windows::Name>()) window->Open();
    Windows::ShowLoading(false);
    OpenAdManager::OnLaunch();
    Daily::NewDay.Add(*this, [] { // at midnight, the home screen shows the new day's free songs
        DailySongs::Today();
        Messages::UnlockSongUI();
    });
}
