#include "level_ui/GuideNewWnd.h"

#include "core/Messages.h"
#include "core/Windows.h"
#include "play/GameScene.h"

REGISTER(GuideNewWnd)

void GuideNewWnd::OnOpen() {
    if (auto game = GameScene::Instance()) game->Hold();
    for (auto other : {"GuideWnd", "PrepareWnd"}) Windows::Close(other);
    btnGo->onPress = [this](const Pointer&) { Go(); };
}

void GuideNewWnd::Go() {
    Close();
    auto game = GameScene::Instance();
    if (game && game->state == GameScene::State::Held)
        game->GoOn();
    else
        Messages::LevelStart();
}
