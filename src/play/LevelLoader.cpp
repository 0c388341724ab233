#include "play/LevelLoader.h"

void LevelLoader::InitGameScene(LevelInitData data) {
    SceneObject::New("game")->Add<GameScene>().Initialize(std::move(data));
}

void LevelLoader::ChangeGameGun(int weapon) {
    if (auto game = GameScene::Instance()) game->ChangeBall(weapon);
}
