/*
 * Finds songs by typed words and suggests popular ones. Query and song texts both go through
 * `Letters::Plain`, so they can be compared directly.
 */
#include "home/SongSearch.h"

#include "content/DailySongs.h"
#include "content/Songs.h"
#include "engine/base/Letters.h"

#include <fmt/ranges.h>

std::string SongSearch::SearchText(std::initializer_list<std::string_view> texts) {
    // The line break before every text marks where it begins, which is how `Rank` recognises a
    // title or name that starts with the phrase.
    return Letters::Plain(fmt::format("\n{}", fmt::join(texts, "\n")));
}

SongSearch::Query::Query(std::string_view typed) {
    const std::string plain = Letters::Plain(typed); // a variable, because `Split` returns views of it
    for (auto word : TableParser::Split(plain, " \t", false)) words.emplace_back(word);
    // Joining the words again reduces repeated spaces and tabs to one space.
    phrase = fmt::format("{}", fmt::join(words, " "));
}

bool SongSearch::Query::Matches(std::string_view searchText) const {
    // Words may be in any order or inside other words. With no words this is true for every text,
    // so `FindIn` returns early.
    return std::ranges::all_of(words, [&](auto& word) { return searchText.find(word) != searchText.npos; });
}

size_t SongSearch::Query::Rank(std::string_view searchText) const {
    // For "rain", "Rain on Tin" ranks 0 and "Late Train Home" 1. For "tin rain", "Rain on Tin"
    // ranks 2.
    return searchText.find("\n" + phrase) != searchText.npos ? 0 : searchText.find(phrase) != searchText.npos ? 1 : 2;
}

SongList SongSearch::FindIn(const SongList& songs, std::string_view typed) {
    const Query query(typed);
    if (query.empty()) return {};
    return query.Find(songs, [](auto* song) { return SearchText({song->Name, song->Author}); });
}

SongList SongSearch::FindInGame(std::string_view typed) { return FindIn(SongTable::Instance().Listed(), typed); }

SongList SongSearch::Popular() {
    constexpr size_t maxSongs = 8;
    SongList popular;
    const auto add = [&](const SongList& songs, auto fits) {
        for (auto* song : songs)
            if (popular.size() < maxSongs && !std::ranges::count(popular, song) && fits(*song)) popular.push_back(song);
    };
    const SongList hot = DailySongs::HotSongs();
    add(hot, [](SongData& song) { return !Songs::IsOpen(song); });
    add(SongTable::Instance().Listed(), [](SongData& song) { return !Songs::IsOpen(song); });
    // Accepts the locked songs again, too; `add` skips those already listed.
    add(hot, [](auto&) { return true; });
    return popular;
}
