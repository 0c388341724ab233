#pragma once
#include "play/GameScene.h"

/// Makes a running level of what was read for it.
namespace LevelLoader {

/// False when something in it is damaged; then nothing is left of it.
bool InitGameScene(LevelInitData data);

/// The level's ball takes the look of another one. Without a level nothing happens.
void ChangeGameGun(int weapon);

} // namespace LevelLoader
