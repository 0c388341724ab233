#pragma once
#include "data/SongTable.h"

/// Finds songs by what the player types.
namespace SongSearch {

/// By what a song is found: its title, its artist and whatever else the player may remember of it.
std::string Known(std::initializer_list<std::string_view> texts);

/// What has been typed, word by word. Neither the case of the letters nor their accents matter.
class Query {
public:
    explicit Query(std::string_view typed);
    bool empty() const { return words.empty(); }

    /// Those that have every word somewhere in what `known` tells of them: first what begins so, then what has the
    /// words in a row.
    template <class One, class Tell>
    std::vector<One> Find(const std::vector<One>& all, Tell known) const {
        std::array<std::vector<One>, 3> found;
        for (auto& one : all)
            if (const auto& text = std::invoke(known, one); Fits(text)) found[Distance(text)].push_back(one);
        for (auto& others : {found[1], found[2]}) found[0].insert(found[0].end(), others.begin(), others.end());
        return found[0];
    }

private:
    bool Fits(std::string_view known) const;
    size_t Distance(std::string_view known) const;

    std::vector<std::string> words;
    std::string row;
};

/// Songs by title and artist; none while nothing is typed.
SongList Among(const SongList& songs, std::string_view typed);
/// Those of the game.
SongList Matching(std::string_view typed);

/// Some that many play, locked ones first: what else might please.
SongList Popular();

} // namespace SongSearch
