#include "home/SongSearch.h"

#include "content/DailySongs.h"
#include "content/Songs.h"
#include "engine/base/Letters.h"

std::string SongSearch::Known(std::initializer_list<std::string_view> texts) {
    return Letters::Plain(fmt::format("\n{}", fmt::join(texts, "\n")));
}

SongSearch::Query::Query(std::string_view typed) {
    const std::string plain = Letters::Plain(typed); // must outlive the words below
    for (auto word : TableParser::Split(plain, " \t", false)) words.emplace_back(word);
    row = fmt::format("{}", fmt::join(words, " "));
}

bool SongSearch::Query::Fits(std::string_view known) const {
    return std::ranges::all_of(words, [&](auto& word) { return known.find(word) != known.npos; });
}

size_t SongSearch::Query::Distance(std::string_view known) const {
    return known.find("\n" + row) != known.npos ? 0 : known.find(row) != known.npos ? 1 : 2;
}

SongList SongSearch::Among(const SongList& songs, std::string_view typed) {
    const Query query(typed);
    if (query.empty()) return {};
    return query.Find(songs, [](auto* song) { return Known({song->Name, song->Author}); });
}

SongList SongSearch::Matching(std::string_view typed) { return Among(SongTable::Instance().Listed(), typed); }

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
