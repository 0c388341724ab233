/*
 * Opens copies of old saves and checks that their values and the own song can still be read, also
 * when a file is damaged or the key is gone. Each session runs from Store::Open over reading and
 * Store::Flush to Globals::Reset, so the next one has to read the files again. Most of the checks
 * are in ExpectEverything, which also saves, and calling it twice therefore tests the files that
 * the present code writes.
 */
#include "core/Values.h"
#include "engine/base/Random.h"
#include "music/DIYSongImporter.h"
#include "support/OwnFolder.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

/// Copies saves from the first version of the game, which kept no backups. values.txt lists their values.
struct FirstSaves : testing::Test {
    OwnFolder folder;
    // The path is relative, so the tests must run in the folder that contains "tests".
    const Files::Path first = "tests/core/first-saves";

    FirstSaves() {
        std::filesystem::copy(first, folder.path, std::filesystem::copy_options::recursive);
        // This is the list of expected values and not a save. If it stayed, the damage test would
        // treat it as one of the saved files.
        Files::Remove(folder.path / "values.txt");
    }

    /// Opens the saves as the game does when it starts, and checks every value.
    void ExpectEverything() {
        Store::Open(folder.path / "songroad.db");
        std::ifstream values(first / "values.txt");
        int read = 0;
        // Reads a name up to the tab and its value up to the end of the line. The count only rises
        // after a complete pair.
        for (std::string name, value; std::getline(values, name, '\t') && std::getline(values, value); ++read)
            EXPECT_EQ(value, PrefsStore::GetString(name, "nothing")) << name;
        // Without this count the loop would also pass if the list were missing or ended early.
        EXPECT_EQ(123, read);
        const auto own = DIYSongImporter::Songs();
        ASSERT_EQ(1u, own.size());
        EXPECT_EQ("/tmp/own/Evening walk.ogg", own[0]->File);
        EXPECT_EQ(Files::Read(first / "charts/Evening walk.txt"), Files::Read(folder.path / "charts/Evening walk.txt"));
        EXPECT_FALSE(Store::HasLostValues());
        // A value that changes in each session gives Flush something new to save.
        PrefsStore::SetInt("starts", PrefsStore::GetInt("starts", 0) + 1);
        EXPECT_TRUE(Store::Flush());
        Globals::Reset();
    }
};

} // namespace

TEST_F(FirstSaves, StillOpenWithEveryValue) {
    ExpectEverything();
    // The second pass reads what the first one has saved, no longer the old files.
    ExpectEverything();
    std::ifstream values(first / "values.txt");
    // The name ends at the tab, and ignore then skips the value, which must be shorter than 1000
    // characters for the next name to start at the right place.
    for (std::string name; std::getline(values, name, '\t'); values.ignore(1000, '\n')) {
        name.resize(std::min(name.find(' '), name.size())); // some values have an id, like "SelectedSkin 0"
        // UniqueKey refuses names that are already taken, so the exception proves that the code
        // still declares this one.
        EXPECT_THROW(UniqueKey(name), std::logic_error) << name << " is no longer reserved";
    }
}

TEST_F(FirstSaves, SurviveDamageToAnyOneFile) {
    // The old saves have no backups, so a session must save once before any file can be lost and
    // recovered.
    ExpectEverything();
    // The fixed seed makes a failure repeatable.
    RandomSource random(7);
    for (const auto& file : Files::List(folder.path, "*", Files::Depth::Deep)) {
        const std::string whole = *Files::Read(file);
        // Round 0 deletes the file, round 1 keeps its first half, and rounds 2 to 9 change one
        // byte each. Since ExpectEverything saves in between, the damaged text can also be older
        // than the other files.
        for (int damage = 0; damage < 10; ++damage) {
            std::string text = damage == 0 ? "" : whole.substr(0, damage == 1 ? whole.size() / 2 : whole.size());
            const size_t place = random.Index(whole.size());
            // XOR with 0 would change nothing, so 1 is added to keep the mask between 1 and 255.
            if (damage > 1) text[place] = char(text[place] ^ (1 + random.Index(255)));
            SCOPED_TRACE(fmt::format("{}: {}", file.filename().string(),
                                     damage == 0   ? "gone"
                                     : damage == 1 ? "cut off"
                                                   : fmt::format("byte {} changed", place)));
            Files::Remove(file);
            if (damage > 0) Files::Write(file, text);
            ExpectEverything();
        }
    }
}

TEST_F(FirstSaves, WithoutTheirKeyAreKeptAndReported) {
    const auto old = Files::Read(folder.path / "songroad.db");
    Files::Remove(folder.path / "key");
    Store::Open(folder.path / "songroad.db");
    // Without the key the saved number can't be read and the default applies, while the own song
    // is still found.
    EXPECT_EQ(0, PrefsStore::GetInt("Gem", 0));
    EXPECT_EQ(1u, DIYSongImporter::Songs().size());
    EXPECT_TRUE(Store::HasLostValues());
    PrefsStore::SetInt("Gem", 3);
    EXPECT_TRUE(Store::Flush());
    // The unreadable database must be kept byte for byte under another name before new values
    // replace it.
    EXPECT_TRUE(old == Files::Read(folder.path / "songroad.db.damaged-1"));
    Globals::Reset();
    Store::Open(folder.path / "songroad.db");
    EXPECT_EQ(3, PrefsStore::GetInt("Gem", 0));
    // The loss is reported only in the session that finds it; the database saved afterwards is
    // complete again.
    EXPECT_FALSE(Store::HasLostValues());
    Globals::Reset();
}
