#pragma once
#include "data/SongTable.h"

/// Finds songs by the words that the player types.
namespace SongSearch {

/// Joins everything that players may remember about a song, such as its title and artist, into one text for
/// `Query::Find`.
std::string SearchText(std::initializer_list<std::string_view> texts);

/// The words that the player has typed. Capital letters and accents don't matter.
class Query {
public:
    explicit Query(std::string_view typed);
    bool empty() const { return words.empty(); }
    /// Returns true if a text made by `SearchText` contains every word.
    bool Matches(std::string_view searchText) const;

    /// Returns the items that contain every word. `textOf` returns the text of an item, made by `SearchText`. Items
    /// with a title or a name that starts with the query come first, then items that contain its words in a row.
    template <class Item, class GetText>
    std::vector<Item> Find(const std::vector<Item>& all, GetText textOf) const {
        std::array<std::vector<Item>, 3> found;
        for (auto& item : all)
            if (const auto& text = std::invoke(textOf, item); Matches(text)) found[Rank(text)].push_back(item);
        for (auto& others : {found[1], found[2]}) found[0].insert(found[0].end(), others.begin(), others.end());
        return found[0];
    }

private:
    size_t Rank(std::string_view searchText) const;

    std::vector<std::string> words;
    std::string phrase;
};

/// Searches by title and artist. Returns an empty list while nothing is typed.
SongList FindIn(const SongList& songs, std::string_view typed);
/// Searches the game's own songs.
SongList FindInGame(std::string_view typed);

/// Returns up to eight songs: popular locked ones, then other locked ones, then the rest of the popular ones.
SongList Popular();

} // namespace SongSearch
