/*
 * Starts a game, types texts into the song search and compares the ids it finds, including their
 * order, then ranks four plain texts with a query that needs no game.
 */
#include "home/SongSearch.h"

#include "core/Tutorial.h"
#include "support/StartedGame.h"

namespace {

struct SongSearchTest : StartedGame {};

TEST_F(SongSearchTest, FindsWordsInTitlesAndArtists) {
    Start([] { Tutorial::Skip(); });
    // Every typed word has to match in the title or the artist: "comet kite" finds nothing
    // although "kite" alone does. Case, accents and outer spaces make no difference.
    const struct {
        const char* typed;
        std::vector<int> found;
    } cases[] = {{"LANT", {1005}},
                 {"  kite ", {1002}},
                 {"mara", {1003, 1002}},
                 {"comet kite", {}},
                 {"kite mará", {1002}},
                 {"ha", {1007, 1003, 1014, 1020}},
                 {"xyz", {}},
                 {".", {}},
                 {"", {}},
                 {"   ", {}}};
    for (auto& [typed, found] : cases) {
        std::vector<int> ids;
        for (auto* song : SongSearch::FindInGame(typed)) ids.push_back(song->SongId);
        EXPECT_EQ(found, ids) << typed;
    }
    EXPECT_EQ(8u, SongSearch::Popular().size());
}

TEST(SongSearchQuery, PrefersWordsTogetherAndAtTheBeginning) {
    using SongSearch::SearchText;
    // The "02" contains a 2, so `apart` still matches "cd 2", but ranks last. "CD 1" has no 2 and
    // is left out.
    const std::string apart = SearchText({"Night", "CD 1/02"}), row = SearchText({"Rain", "Sampler/CD 2"}),
                      beginning = SearchText({"CD 2 Intro"}), other = SearchText({"CD 1"});
    EXPECT_EQ((std::vector{beginning, row, apart}),
              SongSearch::Query("cd 2").Find(std::vector{apart, other, row, beginning}, std::identity()));
}

} // namespace
