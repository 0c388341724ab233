/*
 * Creates the "game" object with its GameScene under a guard, and destroys it if setup stops
 * before its end.
 */
#include "play/LevelLoader.h"

#include "engine/base/Guard.h"

bool LevelLoader::InitGameScene(LevelInitData data) {
    auto object = SceneObject::New("game");
    auto& game = object->Add<GameScene>();
    bool isReady = false;
    Guard(game, "building the level", [&] {
        game.Initialize(std::move(data));
        isReady = true;
    });
    if (!isReady) object->Destroy();
    return isReady;
}
