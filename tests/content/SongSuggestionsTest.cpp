/*
 * Checks the order that ChosenFirst gives to a list, including lists that are short or empty.
 */
#include "content/SongSuggestions.h"

#include <gmock/gmock.h>

namespace {

TEST(SongSuggestions, TheFirstThreeSongsMoveBackExceptTheChosenOne) {
    // With 30 songs and song 2 chosen, 2 stays in front, 4 to 21 follow, and 1 and 3 land at
    // places 19 and 20. Song 9 isn't one of the first three, so it isn't brought forward, and 1 to
    // 3 fill places 19 to 21. In a short list they go to the end: 3, 4, 5, 6, 1, 2.
    const struct {
        int count, chosen;
        std::vector<std::pair<size_t, int>> expected; ///< index in the list, and the song that should be there
    } cases[] = {
        {30, 2, {{0, 2}, {1, 4}, {18, 21}, {19, 1}, {20, 3}, {21, 22}, {29, 30}}},
        {30, 9, {{0, 4}, {18, 22}, {19, 1}, {21, 3}, {22, 23}}},
        {6, 3, {{0, 3}, {1, 4}, {3, 6}, {4, 1}, {5, 2}}},
        {2, 2, {{0, 2}, {1, 1}}},
        {0, 1, {}},
    };
    std::array<SongData, 30> songs;
    // Ids start at 1, so the song from index 0 has id 1.
    for (size_t i = 0; i < songs.size(); ++i) songs[i].SongId = int(i) + 1;
    for (auto& one : cases) {
        SongList list;
        for (int i = 0; i < one.count; ++i) list.push_back(&songs[size_t(i)]);
        list = SongSuggestions::ChosenFirst(list, one.chosen);
        ASSERT_EQ(size_t(one.count), list.size());
        for (auto [place, song] : one.expected)
            EXPECT_EQ(song, list[place]->SongId) << one.count << " songs, place " << place;
    }
}

} // namespace
