#pragma once
#include "play/GameScene.h"

/// Makes a running level of what was read for it.
namespace LevelLoader {

/// False when something in it is damaged; then nothing is left of it.
bool InitGameScene(LevelInitData data);

} // namespace LevelLoader
