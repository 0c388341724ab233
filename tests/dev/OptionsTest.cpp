/*
 * Feeds command lines to Options::Read, some from a documentation page and some built by hand, and
 * checks which ones it accepts.
 */
#include "dev/Options.h"

#include "engine/base/Numbers.h"
#include "engine/store/Files.h"

#include <gtest/gtest.h>

#include <sstream>

/// Checks that each command in docs/adding-things.md starts a developer's test run or names a folder for the saves.
TEST(Options, DocumentedExamplesLeavePlayersSavesAlone) {
    std::istringstream page(Files::Read("docs/adding-things.md").value_or(""));
    int examples = 0;
    for (std::string line; std::getline(page, line);) {
        if (!line.starts_with("./play --")) continue;
        ++examples;
        // Two spaces end the command, so an explanation after them is not parsed. Without them,
        // find gives npos and substr keeps the whole line.
        std::istringstream command(line.substr(0, line.find("  ")));
        std::vector<std::string> words;
        for (std::string word; command >> word;) words.push_back(word);
        std::vector<char*> given;
        // The pointers lead into the strings in words, which must therefore stay unchanged until
        // the options are read.
        for (auto& word : words) given.push_back(word.data());
        const auto options = Options::Read(int(given.size()), given.data());
        ASSERT_TRUE(options) << line;
        EXPECT_TRUE(options->IsDeveloperRun() || !options->data.empty()) << line;
    }
    // An unreadable page becomes empty text, which would pass unnoticed without this count.
    EXPECT_LT(10, examples);
}

TEST(Options, OnlySideRoadsCanFollowSide) {
    for (auto [name, isSideRoad] : {std::pair<std::string, bool>("rain", true), {"home", false}, {"typo", false}}) {
        std::string program = "play", option = "--side";
        char* given[] = {program.data(), option.data(), name.data()};
        EXPECT_EQ(isSideRoad, Options::Read(3, given).has_value()) << name;
    }
}
