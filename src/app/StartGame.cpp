#include "app/StartGame.h"

#include "core/GameNames.h"
#include "engine/object/Scenes.h"
#include "ui/UIRoot.h"

void StartGame() {
    UIRoot::Instance();
    Scenes::Load(SceneNames::Splash);
}
