/*
 * Touches the UI root before it loads the splash scene.
 */
#include "app/StartGame.h"

#include "core/SceneNames.h"
#include "engine/object/Scenes.h"
#include "ui/UIRoot.h"

void StartGame() {
    UIRoot::Instance();
    Scenes::Load(SceneNames::splash);
}
