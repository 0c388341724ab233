/*
 * Checks what the device reports about language, form factor and music on the disk. The searches
 * run on real files and links in a temporary folder, and the settings test points an environment
 * variable at such a folder, so the player's own files play no part.
 */
#include "engine/device/Device.h"

#include "engine/base/Job.h"
#include "support/OwnFolder.h"
#include "support/Variable.h"

#include <gmock/gmock.h>

TEST(Device, NamesLanguagesInEnglish) {
    EXPECT_EQ("Spanish", Device::LanguageName("es", "MX"));
    EXPECT_EQ("ChineseTraditional", Device::LanguageName("zh", "TW"));
    // Without a region Chinese counts as simplified.
    EXPECT_EQ("ChineseSimplified", Device::LanguageName("zh", ""));
    EXPECT_EQ("Unknown", Device::LanguageName("", ""));
}

TEST(Device, TheScreenSizeDecidesBetweenPadAndPhone) {
    // Physical size decides, not the number of pixels. 2048 × 1536 at 440 dots per inch measures
    // about 5.8 inches across and is a phone, while 1920 × 1200 at 240 measures about 9.4 inches
    // and is a pad. With 0 dots per inch no size can be worked out, which gives a phone.
    const struct {
        int width, height;
        float dotsPerInch;
        const char* kind;
    } cases[] = {
        {1920, 1200, 240, "Pad"}, {1080, 2400, 400, "Phone"}, {2048, 1536, 440, "Phone"}, {800, 600, 0, "Phone"}};
    for (auto& one : cases)
        EXPECT_EQ(one.kind, Device::FormFactorOf(one.width, one.height, one.dotsPerInch)) << one.width;
}

TEST(Device, FindsMusicInLinkedFoldersOnce) {
    OwnFolder folder;
    const auto music = folder.path / "Music", disk = folder.path / "disk";
    // Writing the files also creates the folders that the links below are placed in.
    for (const auto& file : {music / "Band/a.mp3", disk / "Tapes/b.mp3"}) Files::Write(file, "");
    // Some links lead to a folder by a second way, some back to a folder above or to their own,
    // which would keep a careless search running forever, and the last one leads nowhere.
    const std::pair<Files::Path, Files::Path> links[] = {
        {music / "A link to Band", music / "Band"}, {music / "Disk", disk},  {music / "Tapes", disk / "Tapes"},
        {music / "Band/circle", folder.path},       {disk / "circle", disk}, {disk / "back", music},
        {music / "lost", folder.path / "nowhere"},
    };
    for (const auto& [link, target] : links) std::filesystem::create_directory_symlink(target, link);
    JobStatus job;
    const auto found = Device::FindMusic({music}, job);
    ASSERT_EQ(2u, found.size());
    // "A link to Band" comes first by name, but the real folder must win over the link. The other
    // file can be reached through two links, so just its name is checked.
    EXPECT_EQ(music / "Band/a.mp3", found[0]);
    EXPECT_EQ("b.mp3", found[1].filename());
}

TEST(Device, LimitsTheSearchForMusic) {
    OwnFolder folder;
    // Extensions count in any case, and names with a leading dot are skipped, be it a file or a
    // folder.
    for (const char* name :
         {"b.MP3", "Ära.mp3", "cover.jpg", "deep/夜.flac", "deep/deeper/c.ogg", ".hidden/d.mp3", ".e.mp3"})
        Files::Write(folder.path / name, "");
    JobStatus job;
    // A depth of 2 covers the folder itself and those directly in it, so deep/deeper is left out.
    EXPECT_THAT(
        Device::FindMusic({folder.path}, job, 2),
        testing::UnorderedElementsAre(folder.path / "Ära.mp3", folder.path / "b.MP3", folder.path / "deep/夜.flac"));
    // The last argument limits the number of files found.
    EXPECT_EQ(1u, Device::FindMusic({folder.path}, job, 5, 1).size());
    // The flag is set before the search starts, so not even the first file may be returned.
    job.isCancelled = true;
    EXPECT_TRUE(Device::FindMusic({folder.path}, job).empty());
}

TEST(Device, TheMusicFolderComesFromTheDesktopSettings) {
    OwnFolder folder;
    const Variable settings("XDG_CONFIG_HOME", folder.path);
    // The value stands in quotes, which must not become part of the path.
    Files::Write(folder.path / "user-dirs.dirs", "XDG_MUSIC_DIR=\"/songs/Música\"\n");
    EXPECT_EQ("/songs/Música", Device::MusicFolder());
}
