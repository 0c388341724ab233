/*
 * Walks through the files below src, finds their quoted includes and compares the positions of
 * both top folders. The path is relative, so the test has to run in the project's root, which
 * tests/Main.cpp sets.
 */
#include "engine/store/Files.h"

#include <gmock/gmock.h>

#include <regex>

/// Checks that files include nothing from folders that come later in `order`, which is also the order in README.md.
TEST(Folders, IncludeNothingFromLaterFolders) {
    // A folder missing here makes place.at throw, which fails the test, so new folders need an
    // entry.
    const std::vector<std::string> order{"engine", "core",     "data", "services", "content", "music",    "level",
                                         "world",  "ui",       "play", "flow",     "home",    "level_ui", "shop",
                                         "events", "settings", "side", "app",      "dev"};
    std::map<std::string, size_t> place;
    for (size_t i = 0; i < order.size(); ++i) place[order[i]] = i;

    // Captures just the first folder: "world/shapes/Look.h" gives "world".
    const std::regex include("#include \"(\\w+)/");
    for (auto& entry : std::filesystem::recursive_directory_iterator("src")) {
        const auto inside = entry.path().lexically_relative("src");
        if (!entry.is_regular_file() || !inside.has_parent_path()) continue;
        const std::string folder = inside.begin()->string(), text = Files::Read(entry.path()).value_or("");
        for (std::sregex_iterator one(text.begin(), text.end(), include), end; one != end; ++one)
            EXPECT_LE(place.at((*one)[1]), place.at(folder)) << inside << " includes " << (*one)[1];
    }
}
