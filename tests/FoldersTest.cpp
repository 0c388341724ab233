#include "engine/store/Files.h"

#include <gmock/gmock.h>

#include <regex>

/// README.md tells the order; those on one line may include each other.
TEST(Folders, IncludeOnlyWhatStandsAboveThem) {
    const std::vector<std::vector<std::string>> order{{"engine"},
                                                      {"core"},
                                                      {"data"},
                                                      {"services", "content", "music"},
                                                      {"level"},
                                                      {"world"},
                                                      {"ui"},
                                                      {"play"},
                                                      {"level_ui", "home", "shop", "events", "settings", "side"},
                                                      {"app"},
                                                      {"dev"}};
    std::map<std::string, size_t> place;
    for (size_t i = 0; i < order.size(); ++i)
        for (auto& folder : order[i]) place[folder] = i;

    const std::regex include("#include \"(\\w+)/");
    for (auto& entry : std::filesystem::recursive_directory_iterator("src")) {
        const auto inside = entry.path().lexically_relative("src");
        if (!entry.is_regular_file() || !inside.has_parent_path()) continue;
        const std::string folder = inside.begin()->string(), text = Files::Read(entry.path()).value_or("");
        for (std::sregex_iterator one(text.begin(), text.end(), include), end; one != end; ++one)
            EXPECT_LE(place.at((*one)[1]), place.at(folder)) << inside << " includes " << (*one)[1];
    }
}
