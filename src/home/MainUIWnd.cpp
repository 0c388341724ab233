#include "home/MainUIWnd.h"

#include "core/GameContext.h"
#include "home/UISongItem.h"
#include "music/AudioManager.h"

REGISTER(MainUIWnd)

void MainUIWnd::OnOpen() {
    CanvasLayer = UILayer::Main;
    WinStyle = ShowResources;
    for (SongData* song : SongTable::Instance().GetAllItem())
        songs->Add<UISongItem>([song](UISongItem& card) { card.Show(*song); });
    GameFlowManager::PlayBackMusic();
}
