#pragma once
#include "core/SceneBase.h"
#include "music/SongReader.h"
#include "play/GameScene.h"

/// Loads a level: picks its world and reads its charts and recording. If that fails, it shows a message and goes home.
///
///     Scenes::Load(SceneNames::level, Entry{.song = &song});
class LevelScene final : public SceneBase {
public:
    static Ref<LevelScene> Instance();

    const SongData* song() const { return level.song; }

    /// Returns how much has been downloaded and read, from 0 to 1, for the loading screen.
    float progress() const { return reader ? reader->progress() : 0; }

protected:
    void OnCreate() override;
    Routine StartInit() override;
    void OnDestroy() override { reader.reset(); } // cancels reading

private:
    /// Shows that the song can't be downloaded, and goes home.
    Routine ReportNoConnection();
    /// Shows that the song can't be played, and goes home.
    Routine ReportUnplayable();

    LevelInitData level;
    std::optional<SongReader> reader;
};
