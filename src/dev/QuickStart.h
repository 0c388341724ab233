#pragma once
#include "engine/object/Component.h"
#include "play/GameScene.h"

/// Goes straight into a level.
///
///     QuickStart::Play(1007, GameScene::Hard);
///     QuickStart::Play("song.mp3");               // the player drops it on the home screen
class QuickStart final : public Component {
public:
    static void Play(int song, GameScene::Mode mode = GameScene::Normal);
    static void Play(const std::string& file);
    /// A side road, with a song if it wants one.
    static void PlaySide(const std::string& road, std::optional<int> song);

private:
    static QuickStart& New();
    Routine Start(int song, GameScene::Mode mode);
    Routine Drop(std::string file);
    Routine EnterSide(std::string road, std::optional<int> song);
};
