#include "core/Values.h"
#include "data/SongTable.h"
#include "music/DIYSongImporter.h"
#include "support/OwnFolder.h"

#include <gtest/gtest.h>

#include <fstream>

/// first-saves/ is the folder of somebody who played before the saves had a second copy.
TEST(FirstSaves, OpenWithEveryValueInItsPlace) {
    const OwnFolder folder;
    const Files::Path first = "tests/core/first-saves";
    std::filesystem::copy(first, folder.path, std::filesystem::copy_options::recursive);
    for (const char* start : {"first", "second"}) {
        Store::Open(folder.path / "songroad.db");
        std::ifstream values(first / "values.txt");
        int read = 0;
        for (std::string name, value; std::getline(values, name, '\t') && std::getline(values, value); ++read) {
            EXPECT_EQ(value, PrefsStore::GetString(name, "nothing")) << name << " at the " << start << " start";
            const bool hasId = name.find(' ') != name.npos; // of a song or a ball
            if (!hasId) EXPECT_THROW(OnlyKey(name), std::logic_error) << "the game asks for no " << name;
        }
        EXPECT_EQ(123, read);
        const auto own = GameFlowManager::GetDIYSongs();
        ASSERT_EQ(1u, own.size());
        EXPECT_EQ("/tmp/own/Evening walk.ogg", own[0]->File);
        EXPECT_TRUE(Store::Flush());
        Globals::Reset();
    }
}
