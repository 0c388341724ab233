/*
 * Holds the song and closes the other two start windows when it opens; a press then lets the level
 * go on.
 */
#include "level_ui/GuideNewWnd.h"

#include "core/Messages.h"
#include "engine/object/Register.h"
#include "level_ui/GuideWnd.h"
#include "level_ui/PrepareWnd.h"
#include "play/GameScene.h"

REGISTER(GuideNewWnd)

void GuideNewWnd::OnOpen() {
    if (auto song = Performance::Instance()) song->Hold();
    for (const auto other : {GuideWnd::Name(), PrepareWnd::Name()}) other.Close();
    btnGo->onPress = [this](const Pointer&) { ContinueLevel(); };
}

void GuideNewWnd::ContinueLevel() {
    Close();
    auto song = Performance::Instance();
    // Only a held song is continued. Without a song, or in another state, the press starts the
    // level.
    if (song && song->state == Performance::State::Held)
        song->Continue();
    else
        Messages::LevelStart();
}
