#include "app/StartGame.h"

#include "core/GameNames.h"
#include "engine/object/Scenes.h"
#include "engine/store/Files.h"
#include "engine/store/Store.h"
#include "ui/UIRoot.h"

void StartGame() {
    Store::Open(Files::Saves("songroad.db"));
    UIRoot::Instance();
    Scenes::Load(SceneNames::Splash);
}
