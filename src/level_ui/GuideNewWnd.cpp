#include "level_ui/GuideNewWnd.h"

#include "core/Messages.h"
#include "core/Windows.h"
#include "engine/object/Register.h"
#include "play/GameScene.h"

REGISTER(GuideNewWnd)

void GuideNewWnd::OnOpen() {
    if (auto song = Performance::Instance()) song->Hold();
    for (auto other : {"GuideWnd", "PrepareWnd"}) Windows::Close(other);
    btnGo->onPress = [this](const Pointer&) { Go(); };
}

void GuideNewWnd::Go() {
    Close();
    auto song = Performance::Instance();
    if (song && song->state == Performance::State::Held)
        song->GoOn();
    else
        Messages::LevelStart();
}
