#include "app/StartGame.h"

#include "core/GameNames.h"
#include "engine/object/Scenes.h"
#include "engine/store/Files.h"
#include "engine/store/Store.h"

void StartGame() {
    Store::Open(Files::Saves("songroad.db"));
    Scenes::Load(SceneNames::Splash);
}
