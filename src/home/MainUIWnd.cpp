#include "home/MainUIWnd.h"

#include "content/DailySongs.h"
#include "core/GameContext.h"
#include "home/UISongItem.h"
#include "music/AudioManager.h"

REGISTER(MainUIWnd)

void MainUIWnd::OnOpen() {
    CanvasLayer = UILayer::Main;
    WinStyle = ShowResources;
    SongList all = SongTable::Instance().GetAllItem();
    GameFlowManager::SetSongListData(all);
    for (SongData* song : all) songs->Add<UISongItem>([song](UISongItem& card) { card.Show(*song); });
    GameFlowManager::PlayBackMusic();
}
