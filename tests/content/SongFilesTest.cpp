/*
 * Loads charts and plays a missing song in the started game, to check that table songs and the
 * player's own ones get the right chart. Charts of own songs come from the charts folder inside
 * the test's folder, so a test writes its file there before it loads.
 */
#include "content/SongFiles.h"

#include "content/PlaySong.h"
#include "core/Progress.h"
#include "engine/object/Scenes.h"
#include "music/DIYSongImporter.h"
#include "support/StartedGame.h"

namespace {

TEST_F(StartedGame, EverySongHasItsChartAndOwnOnesHaveTheirs) {
    Start();
    for (auto* song : SongTable::Instance().GetAllItem()) {
        EXPECT_TRUE(NoteLoader::Load(*song)) << song->Name;
        // The hard chart must exist exactly when ExistHardLevel is 1, so a superfluous file fails
        // as well as a missing one.
        EXPECT_EQ(song->ExistHardLevel == 1, NoteLoader::Load(*song, true).has_value()) << song->Name;
    }
    SongData own;
    // With this negative id only the file in the test's folder counts: nothing is found before the
    // write, and its text afterwards.
    own.SongId = -7;
    own.Note = "slow-ferry";
    EXPECT_FALSE(NoteLoader::Load(own)) << "the game's chart is not that of a namesake";
    Files::Write(folder.path / "charts/slow-ferry.txt", "own chart");
    EXPECT_EQ("own chart", NoteLoader::Load(own));
}

TEST_F(StartedGame, AnOwnSongWhoseFileHasGoneLeadsHomeAndLeavesTheList) {
    Start([] { GameContext::NeedTutorial = 0; });
    DIYSongRecord record;
    record.songName = record.noteName = "Gone";
    record.songId = GameFlowManager::GetDIYSongId(record.songName);
    record.audioPath = "/nowhere/Gone.mp3";
    record.WriteToPrefs();
    Files::Write(folder.path / "charts/Gone.txt", "a chart");
    // The list still holds the song although its audio is missing; it is dropped only on the way
    // through the level scene.
    ASSERT_EQ(1u, GameFlowManager::GetDIYSongs().size());
    GameContext::PlaySong = GameFlowManager::GetDIYSongs().front();
    Scenes::Load("level");
    Wait(6);
    EXPECT_TRUE(Scenes::IsLoaded("home"));
    EXPECT_TRUE(GameFlowManager::GetDIYSongs().empty());
}

} // namespace
