/*
 * Checks where charts come from and what happens when a song's audio is gone. Listed songs need a
 * chart of their own, while a song with a negative id takes its chart from the player's folder.
 */
#include "music/SongFiles.h"

#include "core/SceneNames.h"
#include "core/Tutorial.h"
#include "engine/object/Scenes.h"
#include "home/SongMaker.h"
#include "music/DIYSongImporter.h"
#include "play/Entry.h"
#include "support/StartedGame.h"
#include "ui/MessageBoxWnd.h"

#include <gmock/gmock.h>

namespace {

TEST_F(StartedGame, EverySongHasItsOwnChart) {
    ignoresWarnings = true;
    Start();
    for (auto* song : SongTable::Instance().Listed()) {
        EXPECT_TRUE(SongFiles::ChartText(*song)) << song->Name;
        // The table and the files must agree in both directions: a hard chart exists exactly when
        // the table promises one.
        EXPECT_EQ(song->ExistHardLevel == 1, SongFiles::ChartText(*song, true).has_value()) << song->Name;
    }
    SongData own;
    own.SongId = -7;
    own.Note = "slow-ferry";
    EXPECT_FALSE(SongFiles::ChartText(own)) << "one of the player's songs doesn't use the chart of a namesake";
    Files::Write(folder.path / "charts/slow-ferry.txt", "own chart");
    EXPECT_EQ("own chart", SongFiles::ChartText(own));
}

TEST_F(StartedGame, ASongWithoutItsFileCanBeRemoved) {
    ignoresWarnings = true;
    Loop::waitsForJobs = true;
    Start([] { Tutorial::Skip(); });
    DIYSongRecord record;
    record.songName = record.noteName = "Gone";
    record.songId = DIYSongRecord::IdOf(record.songName);
    // Nothing exists at this path, though record and chart do. Opening the level must therefore
    // lead back home, and playing the song from there must ask about the missing file.
    record.audioPath = "/nowhere/Gone.mp3";
    record.Save();
    Files::Write(folder.path / "charts/Gone.txt", "a chart");
    ASSERT_EQ(1u, DIYSongImporter::Songs().size());
    Scenes::Load(SceneNames::level, Entry{.song = DIYSongImporter::Songs().front()});
    Wait(6);
    ASSERT_TRUE(Scenes::IsLoaded("home"));

    SongMaker::Instance().Play(*DIYSongImporter::Songs().at(0));
    auto question = MessageBoxWnd::Instance();
    ASSERT_TRUE(question);
    EXPECT_THAT(question->content->text, testing::HasSubstr("Gone.mp3\n/nowhere\n"));
    // Agreeing removes the song from the list.
    question->btnOk->Click();
    EXPECT_TRUE(DIYSongImporter::Songs().empty());
}

} // namespace
