#include "home/AdjustDelayWnd.h"

#include "music/AudioManager.h"

REGISTER(AdjustDelayWnd)

void AdjustDelayWnd::OnOpen() {
    CanvasLayer = UILayer::Common;
    WinStyle = HideResources;
    panel->closeEvent = [this] { Close(); };
}

void AdjustDelayWnd::OnClose() {
    GameFlowManager::PlayBackMusic();
    GameFlowManager::ChangeMusicNotes()();
}

bool AdjustDelayWnd::OnReturnClick() {
    Close();
    return true;
}
