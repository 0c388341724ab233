#pragma once
#include "core/SceneBase.h"
#include "music/SongReader.h"
#include "play/GameScene.h"

/// Loads a level: chooses its world, reads its charts and its recording. What cannot be played leads home with a hint.
class LevelScene final : public SceneBase {
public:
    /// It takes the place of all other scenes.
    static void Load(const Entry& entry);
    static Ref<LevelScene> Instance();

    const SongData* song() const { return level.song; }

    /// How much has come and is read, for the loading screen: 0 to 1.
    float progress() const { return reader ? reader->progress() : 0; }

protected:
    void Initialize() override;
    Routine StartInit() override;
    void OnDestroy() override { reader.reset(); } // nobody waits for it any more

private:
    /// The song is still on a server that cannot be reached.
    Routine TellOfNetwork();
    Routine GoHome();

    LevelInitData level;
    std::optional<SongReader> reader;
};
