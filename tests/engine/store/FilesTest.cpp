/*
 * Tests reading, writing, moving, listing and claiming files, including the cases that must fail
 * without harm. OwnFolder comes first in each test, because the paths from Files::Saves and
 * Files::Cache then lie inside it.
 */
#include "engine/store/Files.h"

#include "support/OwnFolder.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

TEST(Files, AcceptAnyNameAndCreateFolders) {
    OwnFolder folder;
    Files::Path song = Files::Saves("own songs/夜に Ünder.json");
    EXPECT_FALSE(Files::Read(song));
    // The length is given because the text contains a zero byte, where a plain C string would end.
    EXPECT_TRUE(Files::Write(song, std::string_view("a\0b", 3)));
    EXPECT_TRUE(Files::Append(song, "c"));
    EXPECT_EQ(std::string("a\0bc", 4), Files::Read(song));
    EXPECT_EQ(4u, Files::Length(song));
    Files::Path moved = Files::Cache("elsewhere/b.json");
    // The target exists already, so Move has to replace it.
    EXPECT_TRUE(Files::Write(moved, "old"));
    EXPECT_TRUE(Files::Move(song, moved));
    EXPECT_FALSE(Files::Exists(song));
    EXPECT_EQ(std::vector{moved}, Files::List(folder.path, "*.json", Files::Depth::Deep));
    EXPECT_TRUE(Files::List(folder.path, "*.json").empty());
    EXPECT_TRUE(Files::List(folder.path / "nowhere").empty());
}

TEST(Files, AFailedWriteReturnsFalseAndKeepsTheOldFile) {
    OwnFolder folder;
    Files::Write(Files::Saves("a"), "old");
    // "a" is a file and can't also be a folder.
    EXPECT_FALSE(Files::Write(Files::Saves("a/b"), "new"));
    EXPECT_FALSE(Files::Write(folder.path, "new"));
    EXPECT_EQ("old", Files::Read(Files::Saves("a")));
    EXPECT_FALSE(Files::Read(folder.path));
    // Failed writes must not leave temporary files behind.
    EXPECT_EQ(1u, Files::List(folder.path, "*", Files::Depth::Deep).size());
}

TEST(Files, ReadingAPipeFailsInsteadOfBlocking) {
    OwnFolder folder;
    const Files::Path pipe = folder.path / "x.png";
    ASSERT_EQ(0, mkfifo(pipe.c_str(), 0600));
    // Opening a pipe normally waits for a writer, and none ever comes here.
    EXPECT_FALSE(Files::Read(pipe));
}

TEST(Files, OnlyOneProgramCanClaimAFile) {
    OwnFolder folder;
    EXPECT_TRUE(Files::Claim(folder.path / "new" / "running"));
    // The first claim lasts beyond its call, so even the same program can't repeat it.
    EXPECT_FALSE(Files::Claim(folder.path / "new" / "running"));
    EXPECT_TRUE(Files::Claim(folder.path / "other"));
}

TEST(Files, CannotBeOutsideTheirFolder) {
    OwnFolder folder;
    for (const char* name : {"../secret", "a/../../secret", "/etc/passwd"}) {
        EXPECT_EQ("", Files::Saves(name)) << name;
        EXPECT_FALSE(Files::Write(Files::Cache(name), "x")) << name;
    }
    // Going up is allowed as long as the result stays inside, and the path is returned without the
    // detour.
    EXPECT_EQ(folder.path / "b", Files::Saves("a/../b"));
}
