/*
 * Closes when its panel asks for it, and closing starts the home music.
 */
#include "home/AdjustDelayWnd.h"

#include "music/HomeMusic.h"

REGISTER(AdjustDelayWnd)

void AdjustDelayWnd::OnOpen() {
    CanvasLayer = UILayer::Common;
    panel->closeEvent = [this] { Close(); };
}

void AdjustDelayWnd::OnClose() { HomeMusic::Play(); }
