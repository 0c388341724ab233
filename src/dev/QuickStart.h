#pragma once
#include "engine/object/Component.h"
#include "play/GameScene.h"

/// Starts a level as soon as the game has loaded.
///
///     QuickStart::Play(1007, SongData::Hard);
///     QuickStart::Play("song.mp3");               // as if it were dropped onto the home screen
class QuickStart final : public Component {
public:
    static void Play(int song, SongData::Mode mode = SongData::Normal);
    static void Play(const std::string& file);
    /// Starts a side road. Only the lantern range uses `song`.
    static void PlaySide(const std::string& road, std::optional<int> song);

private:
    static QuickStart& New();
    Routine Start(int song, SongData::Mode mode);
    Routine Drop(std::string file);
    Routine EnterSide(std::string road, std::optional<int> song);
};
