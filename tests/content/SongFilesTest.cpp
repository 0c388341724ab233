#include "content/SongFiles.h"

#include "support/StartedGame.h"

namespace {

TEST_F(StartedGame, EverySongHasItsChartAndOwnOnesHaveTheirs) {
    Start();
    for (auto* song : SongTable::Instance().GetAllItem()) {
        EXPECT_TRUE(NoteLoader::Load(*song)) << song->Name;
        EXPECT_EQ(song->ExistHardLevel == 1, NoteLoader::Load(*song, true).has_value()) << song->Name;
    }
    SongData own;
    own.SongId = -7;
    own.Note = "slow-ferry";
    EXPECT_FALSE(NoteLoader::Load(own)) << "the game's chart is not that of a namesake";
    Files::Write(folder.path / "charts/slow-ferry.txt", "own chart");
    EXPECT_EQ("own chart", NoteLoader::Load(own));
}

} // namespace
