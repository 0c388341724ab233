#pragma once
#include "engine/object/Component.h"
#include "level/GameScene.h"

/// Goes straight into a level.
///
///     QuickStart::Play(1007, GameScene::Hard);
class QuickStart final : public Component {
public:
    static void Play(int song, GameScene::Mode mode = GameScene::Normal);

private:
    Routine Start(int song, GameScene::Mode mode);
};
