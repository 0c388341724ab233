#include "level_ui/GuideNewWnd.h"

#include "core/GameNames.h"
#include "core/Messages.h"
#include "core/Windows.h"
#include "play/GameScene.h"

REGISTER(GuideNewWnd)

void GuideNewWnd::OnOpen() {
    CanvasLayer = UILayer::Guide;
    CanBeActiveWindow = false;
    if (auto game = GameScene::Instance()) game->PauseGame();
    for (auto other : {"GuideWnd", "PrepareWnd"}) Windows::Close(other);
    Messages::Send(GameEventNames::InputIsEnable, true);
    btnGo->onPress = [this](const Pointer&) { Go(); };
}

void GuideNewWnd::Go() {
    Close();
    auto game = GameScene::Instance();
    if (game && game->state == GameScene::State::Paused)
        game->CloseCountDown();
    else
        Messages::Send(GameEventNames::LevelStart);
}
