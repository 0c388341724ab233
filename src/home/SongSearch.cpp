#include "home/SongSearch.h"

#include "content/DailySongs.h"
#include "content/Songs.h"
#include "engine/base/Letters.h"

SongSearch::Query::Query(std::string_view typed) {
    const size_t from = typed.find_first_not_of(' ');
    if (from == typed.npos) return;
    typed = typed.substr(from, typed.find_last_not_of(' ') + 1 - from);
    const std::string lower = Letters::Lower(typed); // the words below are parts of it
    for (auto word : TableParser::Split(lower, " \t", true)) words.emplace_back(word);
}

bool SongSearch::Query::Fits(std::string_view text) const {
    const std::string lower = Letters::Lower(text);
    return std::ranges::any_of(words, [&](auto& word) { return lower.find(word) != lower.npos; });
}

SongList SongSearch::Matching(std::string_view typed) {
    const Query query(typed);
    SongList found = SongTable::Instance().Listed();
    std::erase_if(found, [&](auto* song) { return !query.Fits(song->Name) && !query.Fits(song->Author); });
    return found;
}

SongList SongSearch::Popular() {
    constexpr size_t most = 8;
    SongList popular;
    const auto add = [&](const SongList& songs, auto fits) {
        for (auto* song : songs)
            if (popular.size() < most && !std::ranges::count(popular, song) && fits(*song)) popular.push_back(song);
    };
    const SongList hot = DailySongs::HotOnes();
    add(hot, [](SongData& song) { return !Songs::IsOpen(song); });
    add(SongTable::Instance().Listed(), [](SongData& song) { return !Songs::IsOpen(song); });
    add(hot, [](auto&) { return true; });
    return popular;
}
