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

    /// Those that have every word somewhere in what `known` tells of them; what begins so comes first.
    template <class One, class Tell>
    std::vector<One> Find(const std::vector<One>& all, Tell known) const {
        std::vector<One> found, others;
        for (auto& one : all)
            if (const auto& text = std::invoke(known, one); Fits(text)) (Begins(text) ? found : others).push_back(one);
        std::ranges::move(others, std::back_inserter(found));
        return found;
    }

private:
    bool Fits(std::string_view known) const;
    bool Begins(std::string_view known) const;

    std::vector<std::string> words;
    std::string beginning;
};

/// Songs by title and artist; none while nothing is typed.
SongList Among(const SongList& songs, std::string_view typed);
/// Those of the game.
SongList Matching(std::string_view typed);

/// Some that many play, locked ones first: what else might please.
SongList Popular();

} // namespace SongSearch
